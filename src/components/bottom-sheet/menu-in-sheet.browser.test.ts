/*
 * Opens each kind of menu from within a bottom sheet and checks that its choice lies on top, then
 * that Escape hides it. Every entry of `menus` draws a button called "Open" and one choice called
 * "Choice", so a single test body serves them all.
 */
import { h } from 'vue'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import UDropMenuItem from '@/nuv-ui/u-drop-menu-item/u-drop-menu-item.vue'
import UDropMenu from '@/nuv-ui/u-drop-menu/u-drop-menu.vue'
import UPopover from '@/nuv-ui/u-popover/u-popover.vue'
import { startTouch } from '@/platform/touch'
import { mount } from '@/testing/mount'
import FilterDropdown from '../filter-dropdown/filter-dropdown.vue'
import BottomSheet from './bottom-sheet.vue'

startTouch()

const options = [{ value: 'a', label: 'Choice' }]
const menus = {
  'filter-dropdown': () => h(FilterDropdown, { label: 'Open', options, value: '' }),
  'u-drop-menu': () =>
    h(UDropMenu, () => h(UDropMenuItem, { title: 'Open', options: ['Choice'], modelValue: '' })),
  'u-popover': () =>
    h(UPopover, { mode: 'menu', content: [{ content: 'Choice' }] }, () => h('button', 'Open')),
}

test.each(Object.entries(menus))('%s opens over the sheet that it stands in', async (_, menu) => {
  mount(() => [h(BottomSheet, { show: true }, () => h('div', { style: 'height: 400px' }, menu()))])
  const sheet = document.querySelector('.bottom-sheet__panel')!
  await expect.poll(() => sheet.className).not.toContain('--off')
  // The sheet must stand still first, or the button would move away under the click.
  await Promise.all(sheet.getAnimations().map(({ finished }) => finished))
  await userEvent.click(page.getByRole('button', { name: 'Open' }))

  const choice = page.getByText('Choice')
  await expect
    .poll(() => {
      const { left, top, width, height } = choice.element().getBoundingClientRect()
      // Asks the browser what is topmost at the middle of the choice; being in the document is not
      // enough, since the sheet could cover it.
      const onTop = document.elementFromPoint(left + width / 2, top + height / 2)
      return onTop?.textContent
    })
    .toContain('Choice')
  await userEvent.keyboard('{Escape}')
  // Counts visible elements only, so a menu may stay in the document as long as it is hidden.
  await expect.poll(() => choice.elements().filter((it) => it.checkVisibility()).length).toBe(0)
  expect(sheet.isConnected).toBe(true)
})

/*
 * Mounts popovers under a plain render function and follows them through taps, keys and changes by
 * their owner. All their events land in one list in the order they are told, so a test can check
 * the sequence across several popovers. Closed panels fade before they leave the DOM, which is why
 * their number is polled.
 */
import { h, ref } from 'vue'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { startTouch } from '@/platform/touch'
import { mount, wait } from '@/testing/mount'
import UPopover from './u-popover.vue'

startTouch()

/** Shows a popover for each name; what they tell comes in one list. */
function showPopovers(names: string[], given: () => Record<string, unknown> = () => ({})) {
  const told: string[] = []
  const popover = (name: string) =>
    h(
      UPopover,
      {
        content: `About ${name}`,
        customStyle: 'margin: 200px 100px 0',
        onOpen: () => told.push(`${name} open`),
        onClose: () => told.push(`${name} close`),
        'onUpdate:modelValue': (shown: boolean) => told.push(`${name} wants ${shown}`),
        onMenuclick: ({ index }: { index: number }) => told.push(`${name} picks ${index}`),
        ...given(),
      },
      () => h('button', name),
    )
  mount(() => names.map(popover))
  return told
}

const button = (name: string) => page.getByRole('button', { name }).element() as HTMLElement
const mask = () => document.querySelector('.u-popover__mask')!
const panels = () => document.querySelectorAll('.u-popover__container').length
const FADED_MS = 300

test('it shows beside its target, and a tap anywhere else closes it', async () => {
  const told = showPopovers(['one'])
  await userEvent.click(button('one'))
  await expect.element(page.getByText('About one')).toBeVisible()
  const panel = document.querySelector('.u-popover__container')!.getBoundingClientRect()
  // 14 px is the gap that the placing keeps below the target; zero digits allow a difference of
  // under half a px.
  expect(panel.top).toBeCloseTo(button('one').getBoundingClientRect().bottom + 14, 0)
  await userEvent.click(mask(), { position: { x: 20, y: 700 } })
  expect(told).toEqual(['one open', 'one wants true', 'one close', 'one wants false'])
  await expect.poll(panels).toBe(0)
})

test('one is open at a time; the owner of the other is told, but not asked', async () => {
  const told = showPopovers(['one', 'two'])
  // `click()` goes straight to the element, so whatever lies over the second button cannot catch
  // it.
  button('one').click()
  button('two').click()
  // The first one tells that it closed but sends no "wants false": being displaced is no request
  // to its owner.
  expect(told).toEqual(['one open', 'one wants true', 'one close', 'two open', 'two wants true'])
  await expect.poll(panels).toBe(1)
})

test('its owner opens one that is closed to taps, and a tap beside it closes it', async () => {
  const shown = ref(false)
  const told = showPopovers(['one'], () => ({ disabled: true, modelValue: shown.value }))
  button('one').click()
  expect(told).toEqual([])
  shown.value = true
  await expect.poll(panels).toBe(1)
  await userEvent.click(mask(), { position: { x: 20, y: 700 } })
  // Opened by its owner it tells "open" without "wants true"; the tap on the mask does ask for the
  // change.
  expect(told).toEqual(['one open', 'one close', 'one wants false'])
})

test('opened again while it fades it stays', async () => {
  const shown = ref(true)
  showPopovers(['one'], () => ({ modelValue: shown.value }))
  // Each change comes after 60 ms, while the fade before it is still under way, and the last one
  // opens.
  for (const wanted of [false, true, false, true]) {
    shown.value = wanted
    await wait(60)
  }
  // Gives a removal left over from an earlier closing the time to strike before the panels are
  // counted.
  await wait(FADED_MS)
  expect(panels()).toBe(1)
  const opacity = () => getComputedStyle(document.querySelector('.u-popover__container')!).opacity
  await expect.poll(opacity).toBe('1')
})

test.each([
  {
    by: 'tap',
    pick: () => userEvent.click(page.getByRole('menuitem', { name: 'Delete' })),
  },
  { by: 'keys', pick: () => userEvent.keyboard('{ArrowDown}{ArrowDown}{Enter}') },
])('a pick from a menu by $by closes it first', async ({ pick }) => {
  const content = [{ content: 'Copy', iconClass: 'copy' }, { content: 'Delete' }]
  const told = showPopovers(['one'], () => ({ mode: 'menu', content }))
  await userEvent.click(button('one'))
  await pick()
  // The first two entries belong to the opening. The menu has told its closing before the pick,
  // and index 1 is "Delete", which the keys reach with their second ArrowDown.
  expect(told.slice(2)).toEqual(['one close', 'one wants false', 'one picks 1'])
})

/*
 * Drives the dropdown in a real browser, inside a small pager component that feeds each change
 * back as the new value. The tests open it by tap or key and read the outcome from the DOM, the
 * recorded changes and the pager's touch lock. The state handed back stays live, so a test can
 * alter it later and act as the page.
 */
import { defineComponent, h, reactive } from 'vue'
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { providePagerTouchLock } from '@/composables/shell/filter-panel-guard'
import { startTouch } from '@/platform/touch'
import { doubleTap, mount, wait } from '@/testing/mount'
import FilterDropdown from './filter-dropdown.vue'

startTouch()

const ports = Array.from({ length: 20 }, (_, i) => ({ value: `p${i}`, label: `Port ${i}` }))

/** A dropdown in a pager, bound as pages bind it. */
function showDropdown(props: object = {}) {
  const state = reactive({ value: 'p1', label: 'Ports', options: ports, shown: true, ...props })
  const changes: string[] = []
  // Replaced in the pager's setup, where the lock is provided; hence the returned wrapper, which
  // looks the function up at each call.
  let isLocked = () => false
  const Pager = defineComponent(() => {
    const lock = providePagerTouchLock()
    isLocked = () => lock.value
    const onChange = (value: string) => {
      changes.push(value)
      state.value = value
    }
    // Spreading the state here tracks its set of keys too, so a key added later, such as
    // closeTick, also causes a new render.
    return () => state.shown && h(FilterDropdown, { ...state, onChange })
  })
  mount(Pager)
  return { state, changes, isLocked: () => isLocked() }
}

const chip = () => page.getByRole('button', { name: 'Ports' })
const options = () => page.getByRole('option').elements()
const labels = () => options().map((option) => option.textContent)

test('a hurried double tap opens it and leaves it open, and the focus in it', async () => {
  showDropdown()
  await doubleTap(chip().element())
  expect(chip().element().ariaExpanded).toBe('true')
  expect(document.activeElement!.closest('.filter-dropdown__panel')).not.toBeNull()
})

test('tells of a new choice only, and shows the chosen one when it opens', async () => {
  const { changes } = showDropdown({ value: 'p15' })
  await userEvent.click(chip())
  const list = document.querySelector('.dropdown-options')!
  // Twenty rows of 44 px would need 880; the list is capped at eight rows, 352.
  expect(list.clientHeight).toBe(352)
  // Port 15 starts at 15 * 44 = 660, and centring it gives 660 - (352 - 44) / 2 = 506, within the
  // largest offset of 880 - 352 = 528.
  await expect.poll(() => list.scrollTop).toBeGreaterThan(300)
  await userEvent.click(page.getByRole('option', { name: 'Port 15' }))
  await expect.poll(options).toEqual([])
  await userEvent.click(chip())
  await userEvent.click(page.getByRole('option', { name: 'Port 14' }))
  // Port 15 was the value already, so the first click closes the panel without a change and only
  // p14 is recorded.
  expect(changes).toEqual(['p14'])
})

test.each([{ disabled: true }, { options: [] }])('does not open with %o', async (props) => {
  showDropdown(props)
  await userEvent.click(chip(), { force: true })
  // Absence cannot be polled for, as it holds at once; the pause gives a panel that wrongly opens
  // the time to appear.
  await wait(50)
  expect(document.querySelector('.filter-dropdown__panel')).toBeNull()
})

test('finds options by label or value; blanks find all', async () => {
  showDropdown({ searchable: true, searchPlaceholder: 'City', emptyText: 'Nothing' })
  await userEvent.click(chip())
  const field = page.getByRole('textbox', { name: 'City' })
  // Trimmed and in lower case this is "port 7", which "port 17" does not contain. "P19" below can
  // match by value only, since the label has a space before its number.
  await userEvent.fill(field, ' PORT 7 ')
  await expect.poll(labels).toEqual(['Port 7'])
  await userEvent.fill(field, 'P19')
  await expect.poll(labels).toEqual(['Port 19'])
  await userEvent.fill(field, 'x')
  await expect.element(page.getByText('Nothing')).toBeVisible()
  await userEvent.fill(field, '  ')
  await expect.poll(() => options().length).toBe(20)
  expect(page.getByText('Nothing').elements()).toEqual([])
})

test('holds the pager still until it is closed: by a tap beside it, a tick, or with its page', async () => {
  const { state, isLocked } = showDropdown()
  await userEvent.click(chip())
  expect(isLocked()).toBe(true)
  await userEvent.click(document.querySelector('.filter-dropdown__catcher')!, {
    position: { x: 10, y: 700 },
  })
  expect(isLocked()).toBe(false)

  const openAgain = async () => {
    // A closed panel stays in the document until it has folded, although the lock is already off,
    // so the next tap waits for it to be gone.
    await expect.poll(() => document.querySelector('.filter-dropdown__panel')).toBeNull()
    await userEvent.click(chip())
  }
  await openAgain()
  Object.assign(state, { closeTick: 2 })
  await expect.poll(isLocked).toBe(false)

  await openAgain()
  // The tick goes from 2 back to 1 here, and that must not close the panel: a change of the number
  // alone is not enough.
  Object.assign(state, { closeTick: 1 })
  await wait(50)
  expect(isLocked()).toBe(true)
  // Removing the dropdown while it is open must give its lock back too: the count of open
  // dropdowns is shared by the whole module and would otherwise stay above zero.
  state.shown = false
  await expect.poll(isLocked).toBe(false)
  expect(document.querySelector('.filter-dropdown__panel')).toBeNull()
})

test('the arrow keys open it and lead from the chosen option on', async () => {
  const { changes } = showDropdown()
  await userEvent.keyboard('{Tab}{ArrowDown}')
  const focused = () => document.activeElement!
  await expect.poll(() => focused().className).toContain('panel')
  await userEvent.keyboard('{ArrowDown}')
  // The word boundary keeps Port 10 to Port 19 from passing as Port 1, the chosen option.
  expect(focused().textContent).toMatch(/^Port 1\b/)
  await userEvent.keyboard('{ArrowDown}{Enter}')
  expect(changes).toEqual(['p2'])
})

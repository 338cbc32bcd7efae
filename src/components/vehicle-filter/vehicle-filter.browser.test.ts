/*
 * Mounts the filter bar in a real browser and checks which events it emits, in what order, and how
 * its panels move and scroll. Most tests read a log with one line per event, such as "pick sort
 * a". Panels are animated, so expectations poll, or wait for a panel to lie still before keys,
 * fingers or scrolling act on it.
 */
import { defineComponent, h, type Ref } from 'vue'
import { beforeAll, expect, onTestFinished, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import {
  provideFilterPanelGuard,
  providePagerTouchLock,
  type FilterPanelGuardHost,
} from '@/composables/shell/filter-panel-guard'
import { setLocale } from '@/locale/locale'
import { startTouch } from '@/platform/touch'
import { dragFinger, mount } from '@/testing/mount'
import type { FilterDimState, FilterItem } from './filter-item'
import VehicleFilter from './vehicle-filter.vue'

startTouch()
beforeAll(() => setLocale('en'))

const options = ['', 'a', 'b', 'c', 'd', 'e', 'f'].map((value) => ({ value, label: `Is ${value}` }))
/**
 * Nine dimensions of seven options each make a list long enough to scroll.
 */
const dims = Array.from({ length: 9 }, (_, index): FilterDimState => {
  const texts = { key: `dim${index}`, label: `Dimension ${index}`, unit: '', dirty: false }
  return { ...texts, isRange: false, options, selected: '' }
})
const range = { low: 0, high: 20, max: 20, ticks: [0, 5, 10, 15, 20] }
const items: FilterItem[] = [
  {
    ...{ key: 'sort', kind: 'chips', name: 'Sort', title: 'Sort', applied: false },
    ...{ options, selected: '', closeOnPick: true },
  },
  {
    key: 'price',
    kind: 'chips',
    name: 'Price',
    title: 'Price',
    applied: false,
    options,
    selected: '',
  },
  {
    key: 'mileage',
    kind: 'range',
    name: 'Mileage',
    title: 'Mileage',
    applied: false,
    unit: 'km',
    ...range,
  },
  { key: 'panel', kind: 'dims', title: 'Filter', applied: false, dims },
]

/** The bar as in the home, which it keeps from turning to another channel while a panel is open. */
function showBar() {
  const told: string[] = []
  const tell =
    (event: string) =>
    (...args: unknown[]) =>
      void told.push([event, ...args].join(' '))
  // Both are set while the component is being set up, so they can be read only after the mount.
  let lock!: Ref<boolean>
  let home!: FilterPanelGuardHost
  const events = ['panelOpen', 'panelClose', 'pick', 'rangeChange', 'pickChip', 'reset', 'apply']
  // Vue takes listeners passed to h() as props, so "panelOpen" has to become "onPanelOpen".
  const listeners = Object.fromEntries(
    events.map((event) => [`on${event[0]!.toUpperCase()}${event.slice(1)}`, tell(event)]),
  )
  // What a component provides reaches its descendants only, so the bar needs this parent around
  // it.
  const Home = defineComponent(() => {
    lock = providePagerTouchLock()
    home = provideFilterPanelGuard()
    return () => h(VehicleFilter, { items, countLabel: '7 match', ...listeners })
  })
  mount(Home)
  return { told, isLocked: () => lock.value, home }
}

const title = (name: string) => page.getByRole('button', { name, exact: true })

/** Opens the panel of a title and waits until it lies still. */
async function unfold(name: string) {
  await title(name).click()
  const panel = page.getByRole('group', { name })
  // The identity matrix means that no shift is left, so positions measured from here on are final.
  await expect
    .poll(() => getComputedStyle(panel.element()).transform)
    .toBe('matrix(1, 0, 0, 1, 0, 0)')
}

test('from panel to panel the home stays locked, and a tap beside the last one closes it first', async () => {
  const { told, isLocked, home } = showBar()
  await title('Price').click()
  await title('Sort').click()
  // The next panel opens before the last one has closed, so the lock must not be released by that
  // late close.
  await expect.poll(() => told).toEqual(['panelOpen price', 'panelOpen sort', 'panelClose price'])
  expect(isLocked()).toBe(true)

  // While a panel is open, the call returns true and makes the panel close; once it is gone, the
  // call returns false and the lock is off.
  expect(home.blockSwitch()).toBe(true)
  await expect.poll(() => told.at(-1)).toBe('panelClose sort')
  expect([isLocked(), home.blockSwitch()]).toEqual([false, false])
})

test('an order counts at once, other choices wait for the button', async () => {
  const { told } = showBar()
  await title('Sort').click()
  await page.getByRole('radio', { name: 'Is a' }).click()
  // No "apply" appears here: the pick itself closes the panel, because the item has closeOnPick.
  const atOnce = ['panelOpen sort', 'pick sort a', 'panelClose sort']
  await expect.poll(() => told).toEqual(atOnce)

  await title('Price').click()
  await page.getByRole('radio', { name: 'Is b' }).click()
  // Reset leaves the panel open; only the button with the count applies and closes it.
  await title('Reset').click()
  await title('7 match').click()
  const waiting = [
    'panelOpen price',
    'pick price b',
    'reset price',
    'apply price',
    'panelClose price',
  ]
  await expect.poll(() => told).toEqual([...atOnce, ...waiting])
})

test('arrow keys lead through the orders, and Enter chooses one', async () => {
  const { told } = showBar()
  await unfold('Sort')
  // The first press lands on the first option, "", so three presses reach "b". Moving alone must
  // not pick, or the panel would close at the first press.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{ArrowDown}')
  expect(told).toEqual(['panelOpen sort'])
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => told).toEqual(['panelOpen sort', 'pick sort b', 'panelClose sort'])
})

test('a thumb of the range is told as it moves', async () => {
  const { told } = showBar()
  await unfold('Mileage')
  const [low] = page.getByRole('slider').elements()
  const { x, y, width } = low!.getBoundingClientRect()
  await dragFinger([x + width / 2, y + 10], [x + 100, y + 10])
  // The pixels of a drag depend on the layout, so the low bound may be 4, 5 or 6, while the high
  // one has to stay at 20.
  expect(told.at(-1)).toMatch(/^rangeChange mileage [4-6] 20$/)
})

test('the names of the dimensions lead to them and follow the scrolling', async () => {
  showBar()
  await unfold('Filter')
  const list = document.querySelector('.filter-dims-panel__sections')!
  const marked = () => document.querySelector('.filter-dims-panel__row--on')?.textContent.trim()
  const top = (name: string) =>
    page.getByRole('heading', { name }).element().getBoundingClientRect().top

  const start = top('Dimension 0')
  await title('Dimension 4').click()
  await expect.poll(() => top('Dimension 4')).toBeCloseTo(start, 0)
  // The last one cannot come to the top.
  const scrolled = new Promise((resolve) => list.addEventListener('scroll', resolve))
  await title('Dimension 8').click()
  await scrolled
  // The mark follows the name that was tapped, though the list ends before that heading can reach
  // the top.
  expect(marked()).toBe('Dimension 8')

  list.scrollTop = 0
  await expect.poll(marked).toBe('Dimension 0')
})

test('turned on its side, a phone shows the open panel from the top of the list', async () => {
  const gap = (height: string) => h('div', { style: { height } })
  const bar = () => h(VehicleFilter, { items, countLabel: '7 match' })
  mount(defineComponent(() => () => [gap('300px'), bar(), gap('2000px')]))
  // The viewport outlives the test, so it is set back even when an expectation fails.
  onTestFinished(() => page.viewport(390, 844))
  const top = () => title('Price').element().getBoundingClientRect().top
  await unfold('Price')
  // The gap above puts the bar at 300; after the turn it has to be scrolled up to the top edge.
  expect(top()).toBe(300)
  await page.viewport(844, 390)
  await expect.poll(top).toBeLessThan(10)
})

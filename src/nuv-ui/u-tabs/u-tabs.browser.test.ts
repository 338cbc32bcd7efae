/*
 * Mounts a bar of tabs from reactive state and checks which one is chosen, where the bar is
 * scrolled and what is told. showTabs renders each entry of the state as a tab and writes the
 * choice back into it. A test can so act as the user, by clicks, keys and swipes, or as the owner,
 * by changing the state. Scrolling and swiping take time, so their results are polled.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { h, nextTick, reactive } from 'vue'
import { closeTopLayer } from '@/platform/pages/layers'
import { dragFinger, mount, wait } from '@/testing/mount'
import UTab from '../u-tab/u-tab.vue'
import type { TabMeta, TabName } from './tabs-context'
import UTabs from './u-tabs.vue'

interface Setup {
  value?: TabName
  tabs: (TabMeta & { pane?: string })[]
}

/** Tabs that are bound to their choice as pages bind them, and what they told. */
async function showTabs({ value, tabs }: Setup, props: object = {}) {
  const told: string[] = []
  const note = (event: string) => (payload: { index: number; name: TabName }) =>
    told.push(`${event} ${payload.index} ${payload.name}`)
  const state = reactive({ value, tabs, style: '' })
  // The given props come last and can replace the handlers, the one that writes the choice back
  // among them. The keys let a tab keep its element when others come or go around it.
  const { host } = mount(() =>
    h(
      UTabs,
      {
        modelValue: state.value,
        style: state.style,
        'onUpdate:modelValue': (name: TabName) => (state.value = name),
        onChange: note('change'),
        onClick: note('click'),
        onDisabled: note('disabled'),
        ...props,
      },
      () =>
        state.tabs.map(({ pane, ...tab }) =>
          h(UTab, { key: tab.name ?? tab.title, ...tab }, pane ? () => pane : undefined),
        ),
    ),
  )
  await wait(50)
  const tab = (title: string) => page.getByRole('tab', { name: title, exact: true })
  const titles = () =>
    [...host.querySelectorAll('[role=tab]')].map((element) => element.textContent)
  const chosen = () => host.querySelector('[aria-selected=true]')?.textContent
  return { host, state, told, tab, titles, chosen }
}

const named = (...names: string[]) => names.map((name) => ({ name, title: name }))

/** How far the chosen title lies from the middle of the bar. */
function offCentre(host: HTMLElement) {
  // Both middles are taken in window coordinates, so the result includes how far the bar is
  // scrolled.
  const middle = (selector: string) => {
    const { left, width } = host.querySelector(selector)!.getBoundingClientRect()
    return left + width / 2
  }
  return Math.abs(middle('[aria-selected=true]') - middle('.u-tabs__nav'))
}

const brands = Array.from({ length: 40 }, (_, i) => `Марка автомобиля ${i}`)

test('of forty long titles the chosen one lies in the middle, in sight or not', async () => {
  const { host, state, tab } = await showTabs({ value: brands[20], tabs: named(...brands) })
  expect(offCentre(host)).toBeLessThan(2)
  await userEvent.click(tab(brands[21]!))
  await expect.poll(() => offCentre(host)).toBeLessThan(2)

  // What was scrolled away by hand comes back with the next choice.
  host.querySelector('.u-tabs__nav')!.scrollLeft = 0
  state.value = brands[0]
  await wait(50)
  // The bar is pushed far off while the first title is chosen. The second lies near the start, so
  // the bar has to come back to less than 200 px.
  host.querySelector('.u-tabs__nav')!.scrollLeft = 3000
  state.value = brands[1]
  await expect.poll(() => host.querySelector('.u-tabs__nav')!.scrollLeft).toBeLessThan(200)

  // A hidden bar has no sizes to centre by, so the choice made meanwhile can only be brought to
  // the middle once the bar shows again.
  state.style = 'display: none'
  state.value = brands[30]
  await wait(50)
  state.style = ''
  await expect.poll(() => offCentre(host)).toBeLessThan(2)
})

test('the bar stays at its start for as long as the chosen title is whole in sight there', async () => {
  const wide = named('Поиск авто/Форум', 'Для вас', 'Новые авто', 'Авто с пробегом', 'Новости')
  const { host, state } = await showTabs(
    { value: wide[1]!.name, tabs: wide },
    { slidable: 'always', style: 'width: 360px' },
  )
  const scrolled = () => host.querySelector('.u-tabs__nav')!.scrollLeft
  expect(scrolled()).toBe(0)
  // Title 1 lies whole within the first 360 px and title 3 does not, so the bar moves for the
  // latter and returns to 0 for the former.
  state.value = wide[3]!.name
  await expect.poll(scrolled).toBeGreaterThan(0)
  state.value = wide[1]!.name
  await expect.poll(scrolled).toBe(0)
})

// A change is told at the start only in the rows where the choice is not the first tab. In the
// last row no tab is named 2, so the number is taken as a place and gives c.
test.each([
  { name: 'by name', value: 'c', chosen: 'c', told: ['change 2 c'] },
  { name: 'a name that none has means the first', value: 'x', chosen: 'a', told: [] },
  { name: 'one that cannot be chosen changes nothing', value: 'b', chosen: 'a', told: [] },
  { name: 'by place', value: 2, chosen: 'c', told: ['change 2 c'] },
])('from the start: $name', async ({ value, ...expected }) => {
  const [a, b, c] = named('a', 'b', 'c')
  const { chosen, told } = await showTabs({ value, tabs: [a!, { ...b, disabled: true }, c!] })
  expect({ chosen: chosen(), told }).toMatchObject({ chosen: expected.chosen, told: expected.told })
})

test('a tab that its owner waits for is chosen once it can be', async () => {
  const [a, b] = named('a', 'b')
  const { chosen, state } = await showTabs({ value: 'b', tabs: [a!, { ...b, disabled: true }] })
  // No value is written here: that the tab is no longer disabled is enough to make it the choice.
  state.tabs = named('a', 'b')
  await expect.poll(chosen).toBe('b')
})

test('tells of taps and changes, and moves by the arrow keys', async () => {
  // Tabs without a name go by their place, so index and name are the same number in what is told.
  const tabs = [{ title: 'a' }, { title: 'b', disabled: true }, { title: 'c' }]
  const { chosen, told, tab } = await showTabs({ tabs })
  await userEvent.click(tab('c'))
  await userEvent.click(tab('c'))
  // The force option skips the wait for an enabled element, which this tab does not become.
  await userEvent.click(tab('b'), { force: true })
  // The second tap on c is a click but no change, and the one on the disabled tab is neither. The
  // splice also empties the log.
  expect(told.splice(0)).toEqual(['click 2 2', 'change 2 2', 'click 2 2', 'disabled 1 1'])
  // The arrows go round: right from the last tab leads to the first, and left from there back to
  // the last. The focus goes along with the choice.
  await userEvent.keyboard('{ArrowRight}')
  expect([chosen(), document.activeElement?.textContent]).toEqual(['a', 'a'])
  await userEvent.keyboard('{ArrowLeft}')
  expect([chosen(), document.activeElement?.textContent]).toEqual(['c', 'c'])
})

test('a deferred choice waits for its owner', async () => {
  const { chosen, state, told, tab } = await showTabs(
    { value: 'a', tabs: named('a', 'b') },
    { deferCommit: true, 'onUpdate:modelValue': () => {} },
  )
  await userEvent.click(tab('b'))
  // The update handler given above does nothing, so the bound value is still a, and the bar keeps
  // to it although the change was told.
  expect([chosen(), told]).toEqual(['a', ['click 1 b', 'change 1 b']])
  state.value = 'b'
  await nextTick()
  expect(chosen()).toBe('b')
})

test('tabs come and go around the chosen one, in the order of the page', async () => {
  const { chosen, state, titles } = await showTabs({ tabs: named('a', 'd') })
  state.value = 'd'
  // The new tabs b and c join when d is already there, so the order of joining is not the order in
  // the page.
  state.tabs = named('a', 'b', 'c', 'd')
  await wait(50)
  expect([titles(), chosen()]).toEqual([['a', 'b', 'c', 'd'], 'd'])
  // With two tabs gone before it, d moves from place 3 to place 1 and still has to be the chosen
  // one.
  state.tabs = named('c', 'd')
  await wait(50)
  expect([titles(), chosen()]).toEqual([['c', 'd'], 'd'])
  // Now the chosen tab itself goes, and the one that is left takes over.
  state.tabs = named('c')
  await wait(50)
  expect(chosen()).toBe('c')
})

test('a finger turns the panes, but not to one that cannot be chosen', async () => {
  const tabs = named('a', 'b', 'c').map((tab) => ({ ...tab, pane: `pane ${tab.name}` }))
  tabs[2] = { ...tabs[2]!, disabled: true } as never
  const { chosen, host } = await showTabs({ tabs }, { swipeable: true })
  const inSight = () =>
    [...host.querySelectorAll('.u-tab')].find((pane) => pane.getBoundingClientRect().left === 0)
      ?.textContent
  const swipeLeft = () => dragFinger([350, 54], [50, 54])
  await swipeLeft()
  await expect.poll(() => [chosen(), inSight()]).toEqual(['b', 'pane b'])
  // The next pane belongs to the disabled c, so this swipe has to leave b both chosen and in
  // sight.
  await swipeLeft()
  await expect.poll(() => [chosen(), inSight()]).toEqual(['b', 'pane b'])
})

test('many tabs open as a grid in sight, which takes a choice too', async () => {
  const lowOnThePage = { mapTitle: 'Все марки', customStyle: 'margin-top: 700px' }
  const { chosen, host } = await showTabs({ tabs: named(...brands) }, lowOnThePage)
  await userEvent.click(page.getByRole('button', { name: 'Все марки' }))
  // The bar lies 700 px down, yet the grid's lower edge has to end up within the window; the 1 px
  // allows for rounding.
  const bottom = () => host.querySelector('.u-tabs__map')!.getBoundingClientRect().bottom
  await expect.poll(bottom).toBeLessThanOrEqual(innerHeight + 1)
  await userEvent.click(page.getByRole('button', { name: brands[3], exact: true }))
  expect(chosen()).toBe(brands[3])
  // In the bar this title has the role of a tab, so a button of that name is there only while the
  // grid is open.
  const isOpen = () => !!page.getByRole('button', { name: brands[3], exact: true }).query()
  await dragFinger([200, 20], [200, 20])
  await expect.poll(isOpen).toBe(false)

  await userEvent.click(page.getByRole('button', { name: 'Все марки' }))
  await expect.poll(isOpen).toBe(true)
  // The open grid counts as a layer, so closing the top layer answers true and takes the grid
  // away.
  expect(closeTopLayer()).toBe(true)
  await expect.poll(isOpen).toBe(false)
})

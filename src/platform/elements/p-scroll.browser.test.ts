/*
 * Mounts the real scroll area in a browser and checks what it tells its owner and where its rows
 * lie. Apart from the pager test, each test gets its list from showList, then changes the returned
 * props or ids, or moves the area or a finger, and measures again. The usual list is 50 rows of 40
 * px in a view of 400, so it is 2000 px long and its offset ends at 1600. Scroll events, sizes and
 * visibility are reported later than the line that causes them, hence the ticks, waits and polls
 * before the checks.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { h, nextTick, ref, shallowReactive } from 'vue'
import { startTouch } from '../touch'
import type { ScrollAreaEvent } from './element-events'
import PPager from './p-pager.vue'
import PScroll from './p-scroll.vue'
import { clearScreen, dragFinger, dragMouse, show, wait } from './testing'

startTouch()
afterEach(clearScreen)

const ROW_PX = 40

/**
 * What is not `rows` goes to the list as a prop. The draw function reads both `props` and `ids`,
 * so writing to either after mounting draws the list anew.
 */
function showList({ rows = 50, ...given }: { rows?: number; [prop: string]: unknown } = {}) {
  const props = shallowReactive<Record<string, unknown>>(given)
  const ids = ref(Array.from({ length: rows }, (_, i) => i))
  const told: string[] = []
  const scrolled = vi.fn<(event: ScrollAreaEvent) => void>()
  show(() =>
    h(
      PScroll,
      {
        style: 'height: 400px',
        onScroll: scrolled,
        // The props are spread after these handlers, so a test that gives its own onReachEnd
        // replaces this one.
        onReachEnd: () => told.push('end'),
        onReachStart: () => told.push('start'),
        ...props,
      },
      () =>
        ids.value.map((id) =>
          h('p', { key: id, id: `row${id}`, style: `height: ${ROW_PX}px` }, `Row ${id}`),
        ),
    ),
  )
  const area = document.querySelector<HTMLElement>('.p-scroll')!
  // Below 0 for a row that has gone out above. Scrolling and the translateY of a pull both show up
  // here, since both move the row's box.
  const topOf = (id: number) =>
    document.getElementById(`row${id}`)!.getBoundingClientRect().top -
    area.getBoundingClientRect().top
  return { props, ids, told, scrolled, area, topOf }
}

test('tells its offset and length, and its ends once each time', async () => {
  const { area, scrolled, told } = showList()
  await wait(50)
  expect(told).toEqual([])
  // 1590 leaves 10 px to the end, within the 100 that count as near, and 1600 belongs to the same
  // visit. 1000 leaves the end, so the second 1600 tells it again. 20 is within the 50 px of the
  // start, and 0 adds nothing.
  for (const top of [1000, 1590, 1600, 1000, 1600, 20, 0]) {
    area.scrollTop = top
    await wait(40)
  }
  expect(told).toEqual(['end', 'end', 'start'])
  expect(scrolled.mock.calls[0]![0].detail).toMatchObject({ scrollTop: 1000, scrollHeight: 2000 })
})

test('a list too short to scroll asks for more until its end is out of sight', async () => {
  const { ids, told } = showList({ rows: 3 })
  await expect.poll(() => told).toEqual(['end'])
  // Six rows make 240 px: longer than the 120 before, yet the end is still in sight in 400 px, so
  // it is told again.
  ids.value = [1, 2, 3, 4, 5, 6]
  await expect.poll(() => told).toEqual(['end', 'end'])
  for (const rows of [30, 31]) {
    ids.value = Array.from({ length: rows }, (_, i) => i)
    await wait(50)
  }
  expect(told).toEqual(['end', 'end'])
})

test('a short list beside the one in sight asks for more once it is turned to', async () => {
  const current = ref(0)
  const told: string[] = []
  const listOf = (name: string) =>
    h('section', [
      h(PScroll, { style: 'height: 400px', onReachEnd: () => told.push(name) }, () => h('p', name)),
    ])
  show(() => h(PPager, { current: current.value }, () => ['first', 'second'].map(listOf)))
  await expect.poll(() => told).toEqual(['first'])
  // Time in which the second list, mounted and just as short, could ask; it must not while it lies
  // outside the screen.
  await wait(100)
  expect(told).toEqual(['first'])
  current.value = 1
  await expect.poll(() => told).toEqual(['first', 'second'])
})

test('a list that got more without growing asks again, but not after a failure', async () => {
  // What the owner's handler resolves to. After true the list asks again although no row came,
  // false ends that with the third call, and the last true stays unused.
  const answers = [true, true, false, true]
  const asked = vi.fn(async () => answers.shift())
  const { area } = showList({ onReachEnd: asked })
  area.scrollTop = 1600
  await wait(100)
  expect(asked).toHaveBeenCalledTimes(3)
})

test('goes to an offset and to a row when they change, and lets the user go on', async () => {
  const { props, area, topOf } = showList({ offset: 200 })
  await nextTick()
  expect(area.scrollTop).toBe(200)
  area.scrollTop = 900
  // The prop still holds 200 after the reader's own move, so another number is needed for a change
  // to be noticed.
  props.offset = 201
  await nextTick()
  expect(area.scrollTop).toBe(201)
  props.scrollTo = 'row20'
  await nextTick()
  expect(topOf(20)).toBe(0)
  props.animated = true
  props.scrollTo = 'row5'
  await nextTick()
  // Row 5 begins at 200 px and the area still stands near 800, so the row is about 600 px above
  // the edge while the motion starts.
  expect(topOf(5)).toBeLessThan(-100)
  await expect.poll(() => topOf(5)).toBe(0)
  // Something lies over the top of the area.
  area.style.scrollPaddingTop = '56px'
  props.scrollTo = 'row7'
  await expect.poll(() => topOf(7)).toBe(56)
})

test('rows put on top leave what is read in its place, at the very top too', async () => {
  const { ids, area, topOf } = showList({ keepPosition: true })
  // From offset 0, 20 new rows of 40 px must bring the area to 800 for the watched row to stay 120
  // px below the edge.
  for (const top of [0, 30, 700]) {
    area.scrollTop = top
    await wait(50)
    const row = ids.value[Math.floor(top / ROW_PX) + 3]!
    const before = topOf(row)
    const first = ids.value[0]!
    ids.value = [...Array.from({ length: 20 }, (_, i) => first - 20 + i), ...ids.value]
    // The very next picture shows it.
    await new Promise(requestAnimationFrame)
    // A frame callback runs before its frame is laid out and painted; the timeout lets that happen
    // before the row is measured.
    await new Promise((resolve) => setTimeout(resolve))
    expect(topOf(row)).toBe(before)
  }
})

test('rows put on top leave what is read in its place also while the reader scrolls', async () => {
  const { ids, area, topOf } = showList({ keepPosition: true })
  area.scrollTop = 700
  await wait(50)
  const before = topOf(20)
  ids.value = [-3, -2, -1, ...ids.value]
  await nextTick()
  // Falls between the new rows and the next picture. Making up for their 120 px must keep these
  // 10, so row 20 goes from 100 to 110.
  area.scrollTop -= 10
  await wait(50)
  expect(topOf(20)).toBe(before + 10)
})

test('begins at its end, and stays there while rows come and grow, until the reader leaves it', async () => {
  const { ids, area, topOf } = showList({ keepEnd: true, keepPosition: true })
  const nextPicture = async () => {
    await new Promise(requestAnimationFrame)
    await new Promise((resolve) => setTimeout(resolve))
  }
  const endOf = (id: number) => topOf(id) + ROW_PX
  await nextPicture()
  expect(endOf(49)).toBe(400)
  for (const more of [[50], Array.from({ length: 20 }, (_, i) => 51 + i)]) {
    ids.value = [...ids.value, ...more]
    await nextPicture()
    expect(endOf(more.at(-1)!)).toBe(400)
  }
  document.getElementById('row70')!.style.height = '300px'
  area.style.height = '200px'
  await nextPicture()
  // Row 70 is 300 px high and ends at the lower edge, so its top is at -100; endOf adds the usual
  // 40 and gives -60.
  expect(endOf(70)).toBe(200 - 300 + ROW_PX)
  // The browser moves the area by itself, and says so before its size is told.
  area.style.height = '400px'
  // Reading the offset forces the layout. The content is 70 * 40 + 300 = 3100 px long, so the
  // offset drops from 2900 to 2700, which must not pass for a reader leaving the end.
  void area.scrollTop
  await wait(50)
  ids.value = [...ids.value, 71]
  await nextPicture()
  expect(endOf(71)).toBe(400)

  area.scrollTop -= 500
  await wait(50)
  const before = topOf(60)
  ids.value = [-1, ...ids.value, 72]
  await nextPicture()
  expect(topOf(60)).toBe(before)
})

test.each([
  ['finger', dragFinger],
  ['mouse', dragMouse],
])('a %s pulls the list down, and it stays so until it is loaded', async (_, drag) => {
  const pulled = vi.fn()
  const { props, topOf } = showList({ refreshing: false, onRefresherRefresh: pulled })
  await wait(50)
  let follows = 0
  // 80 px of finger bring the rows down by at most 80 / (1 + 80 / 300), about 63 px, just short of
  // the 64 that trigger. The place is read before the finger lifts, as the rows go back after
  // that.
  await drag([200, 100], [204, 180], { whileDown: () => (follows = topOf(0)) })
  expect(follows).toBeGreaterThan(30)
  expect(pulled).not.toHaveBeenCalled()
  await expect.poll(() => topOf(0)).toBe(0)

  // The flag has to be on one tick after the call, or the pull closes. 200 px of finger can give
  // 120, past the trigger, and the rows then rest at 56.
  pulled.mockImplementation(() => (props.refreshing = true))
  await drag([200, 100], [204, 300])
  expect(pulled).toHaveBeenCalledOnce()
  await wait(400)
  expect(topOf(0)).toBe(56)
  props.refreshing = false
  await expect.poll(() => topOf(0)).toBe(0)
})

test('a pull that the owner does not take up closes by itself', async () => {
  const { topOf } = showList({ refreshing: false })
  await dragFinger([200, 100], [204, 300])
  await expect.poll(() => topOf(0)).toBe(0)
})

test('away from its top the list scrolls and is not pulled', async () => {
  const pulled = vi.fn()
  const { area, topOf } = showList({ refreshing: false, onRefresherRefresh: pulled })
  area.scrollTop = 100
  await wait(50)
  // The finger goes down 250 px where 100 are left to scroll; the rest must not turn into a pull.
  await dragFinger([200, 100], [204, 350])
  // The browser scrolls by itself, and on a crowded machine says so later.
  await expect.poll(() => area.scrollTop).toBe(0)
  expect(topOf(0)).toBe(0)
  expect(pulled).not.toHaveBeenCalled()
})

test('switched off it does not scroll', async () => {
  const { area, props } = showList({ scrollable: false })
  await dragFinger([200, 300], [204, 100])
  expect(area.scrollTop).toBe(0)
  props.scrollable = true
  await nextTick()
  await dragFinger([200, 300], [204, 100])
  await expect.poll(() => area.scrollTop).toBeGreaterThan(100)
})

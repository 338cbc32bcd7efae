/*
 * Drives pagers with fingers, timers, keys and new indexes, and checks which page lies in sight
 * and which events were told. The helper binds a ref to `current` both ways: a test writes it to
 * ask for a page, and the pager writes it when a finger or the autoplay turns one. Its log of
 * events then tells the causes apart. Further tests nest a pager with other pagers, scroll areas
 * and controls to see which of them gets the finger.
 */
import { afterEach, expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { h, ref, type Ref } from 'vue'
import type { PagerEvent } from './element-events'
import PPager from './p-pager.vue'
import PScroll from './p-scroll.vue'
import { clearScreen, dragFinger, show, wait } from './testing'

afterEach(clearScreen)

const SLIDE_MS = 300
/**
 * A fixed wait for cases where nothing may happen and so no event can be polled for; it leaves 100
 * ms beyond the slide.
 */
const SETTLED = SLIDE_MS + 100
const FILL = 'width: 100%; height: 100%'

const textPages = (count: number) =>
  Array.from({ length: count }, (_, i) => h('section', { key: i }, `Page ${i}`))

/** A pager that is bound to its page as callers bind it, and what it told. */
function pager(name: string, props: object = {}, pages = () => textPages(4), current = ref(0)) {
  const events: string[] = []
  // Makes entries such as 'change 1 touch'. A new `current` has an empty source, and the trim
  // turns its entry into 'change 3' without a space at the end.
  const note = (event: string) => (told: PagerEvent) =>
    events.push(`${event} ${told.detail.current} ${told.detail.source}`.trim())
  const draw = () =>
    h(
      PPager,
      {
        id: name,
        style: FILL,
        current: current.value,
        'onUpdate:current': (index) => (current.value = index),
        onChange: note('change'),
        onAnimationfinish: note('finish'),
        ...props,
      },
      pages,
    )
  return { draw, current, events }
}

/** The texts of a pager's pages that lie fully in it. */
function inSight(name: string) {
  const view = document.getElementById(name)!.getBoundingClientRect()
  // The pages are the children of the div within the pager. Comparing the top left corners is
  // enough as pages are as large as the pager, and the 1 px allows for fractions left by a
  // transform.
  return [...document.querySelectorAll(`#${name} > div > *`)]
    .filter((page) => {
      const { left, top } = page.getBoundingClientRect()
      return Math.abs(left - view.left) < 1 && Math.abs(top - view.top) < 1
    })
    .map((page) => page.textContent)
}

// The slow drags mark the limit: 300 - 222 = 78 px turns the page, 300 - 226 = 74 px does not.
// With a single move followFinger has no second point and takes the speed from where the finger
// came down; otherwise it would be 0.
test.each([
  { name: 'a swipe turns one page', to: [100, 205], index: 1 },
  { name: 'a short flick too', from: [300, 200], to: [220, 200], steps: 2, index: 1 },
  { name: 'and a calm fifth of the width', to: [222, 200], rest: 150, index: 1 },
  { name: 'a shorter slow drag comes back', to: [226, 200], rest: 150, index: 0 },
  { name: 'and where a busy phone tells of it only once', to: [180, 200], steps: 1, index: 1 },
  { name: 'beyond the first page lies nothing', from: [100, 200], to: [300, 200], index: 0 },
  { name: 'a ring goes on there', from: [100, 200], to: [300, 200], circular: true, index: 3 },
  { name: 'up and down is not its way', to: [280, 20], index: 0 },
  { name: 'unless it is', to: [280, 20], vertical: true, index: 1 },
  { name: 'switched off', to: [100, 200], swipeable: false, index: 0 },
] as const)('$name', async ({ name: _, index, ...rest }) => {
  // Splits a row into what the drag needs and what goes to the pager as props. The name is taken
  // out before, so it doesn't end up as a prop.
  const {
    from = [300, 200],
    to,
    steps,
    rest: pause,
    ...props
  } = { steps: 5, rest: 0, ...rest } as {
    from?: [number, number]
    to: [number, number]
    steps: number
    rest: number
  }
  const { draw, current, events } = pager('pager', props)
  show(draw)
  await dragFinger(from, to, { steps, rest: pause })
  await expect.poll(() => inSight('pager')).toEqual([`Page ${index}`])
  expect(current.value).toBe(index)
  // A drag that ends on page 0 must not tell of a change at all. Finish events are left out, as
  // this test asks nothing of them.
  expect(events.filter((event) => event.startsWith('change'))).toEqual(
    index ? [`change ${index} touch`] : [],
  )
})

test('a new index slides there in the asked time and tells of no other page', async () => {
  const duration = 2 * SLIDE_MS
  const { draw, current, events } = pager('pager', { duration })
  show(draw)
  await wait(50)
  const begin = performance.now()
  current.value = 3
  // The short interval matters: a coarse poll would add its own delay to the measured time and
  // could hide a slide that ends too early.
  await expect.poll(() => events.at(-1), { interval: 5 }).toBe('finish 3')
  expect(performance.now() - begin).toBeGreaterThan(duration - 20)
  // The way from 0 to 3 passes pages 1 and 2, which must not be told.
  expect(events).toEqual(['change 3', 'finish 3'])
})

test('the autoplay goes round and waits while a finger is down', async () => {
  const { draw, events } = pager(
    'pager',
    { autoplay: true, interval: 200, duration: 50, circular: true },
    () => textPages(2),
  )
  show(draw)
  await expect
    .poll(() => events.slice(0, 4))
    .toEqual(['change 1 autoplay', 'finish 1 autoplay', 'change 0 autoplay', 'finish 0 autoplay'])
  let turned = 0
  // One px is below the 8 px that make a drag, so it is the resting finger alone that has to hold
  // the timer.
  await dragFinger([200, 200], [201, 200], {
    rest: 100,
    whileDown: async () => {
      // Counts the events told meanwhile: minus the number before plus the number after. 500 ms
      // would be enough for two turns at an interval of 200.
      turned = -events.length
      await wait(500)
      turned += events.length
    },
  })
  expect(turned).toBe(0)
  await expect.poll(() => events.at(-1)).toBe('finish 0 autoplay')
})

test('without motion a ring shows the page before the first one, too', async () => {
  const current = ref(0)
  const { draw, events } = pager('pager', { duration: 0, circular: true }, undefined, current)
  show(draw)
  // From 0 to 3 the ring goes backwards over its seam, and 2 to 0 skips a page. Even with a
  // duration of 0 each index must end in a finish event.
  for (const index of [3, 2, 0]) {
    current.value = index
    await expect.poll(() => events.at(-1)).toBe(`finish ${index}`)
    await expect.poll(() => inSight('pager')).toEqual([`Page ${index}`])
  }
})

test('the autoplay stands still while a key has the focus in it, not after a tap', async () => {
  const { draw, events } = pager('pager', { autoplay: true, interval: 100, duration: 0 })
  const changes = () => events.filter((event) => event.startsWith('change')).length
  show(draw)
  await expect.poll(changes).toBeGreaterThan(0)
  // An inert page can't take the focus, so one that isn't has to be found; the tabIndex of -1 then
  // lets a script focus it.
  const page = document.querySelector<HTMLElement>('#pager section:not([inert])')!
  page.tabIndex = -1
  page.focus()
  const before = changes()
  await wait(500)
  // The focus is checked as well: had the page lost it, the standstill would prove nothing.
  expect([changes(), document.activeElement]).toEqual([before, page])
  page.blur()
  await expect.poll(changes).toBeGreaterThan(before)

  // Whichever page is in sight has to be focusable, so that the click really puts the focus into
  // the pager.
  for (const section of document.querySelectorAll<HTMLElement>('#pager section'))
    section.tabIndex = -1
  await userEvent.click(document.querySelector('#pager')!)
  const then = changes()
  await expect.poll(changes).toBeGreaterThan(then)
})

test('of nested pagers the innermost that can move takes the finger', async () => {
  const inner = pager('inner', {}, () => textPages(2))
  const outer = pager('outer', {}, () => [
    h('section', { key: 0 }, [inner.draw()]),
    h('section', { key: 1 }, 'Outer 1'),
  ])
  show(outer.draw)
  const indexes = () => [outer.current.value, inner.current.value]
  const swipe = async (from: number, to: number) => {
    await dragFinger([from, 200], [to, 200])
    await wait(SETTLED)
    return indexes()
  }
  // The inner pager turns first. At its last page it can't follow, so the second swipe moves the
  // outer one. The third lands on 'Outer 1', where there is no inner pager, and the fourth finds
  // the inner one in sight with a page to go back to.
  expect(await swipe(300, 100)).toEqual([0, 1])
  expect(await swipe(300, 100)).toEqual([1, 1])
  expect(await swipe(100, 300)).toEqual([0, 1])
  expect(await swipe(100, 300)).toEqual([0, 0])
})

test('a strip inside scrolls first, and a list in a page scrolls up and down', async () => {
  const strip = () =>
    h(PScroll, { id: 'strip', sideways: true, style: 'width: 390px; height: 100px' }, () =>
      h('div', { style: 'width: 500px; height: 100px' }, 'Strip'),
    )
  const rows = () => Array.from({ length: 100 }, (_, i) => h('p', { key: i }, `Row ${i}`))
  const { draw, current } = pager('pager', {}, () => [
    h(PScroll, { key: 0, id: 'list', style: FILL }, () => [strip(), rows()]),
    h('section', { key: 1 }, 'Next'),
  ])
  show(draw)
  const strips = () => document.getElementById('strip')!

  await dragFinger([300, 50], [100, 50])
  await wait(SETTLED)
  // The strip has 500 - 390 = 110 px to scroll, so a drag of 200 px takes it to its end.
  expect(strips().scrollLeft).toBeGreaterThan(100)
  expect(current.value).toBe(0)

  // The first drag starts on the strip, the second on the rows. Both go mostly upwards, so neither
  // the strip nor the pager may take them from the list.
  await dragFinger([300, 50], [290, 10])
  await dragFinger([300, 500], [290, 300])
  await wait(SETTLED)
  expect(document.getElementById('list')!.scrollTop).toBeGreaterThan(150)
  expect(current.value).toBe(0)

  // Brings the strip back under the finger at y = 50. It is still at its end, so the same swipe as
  // before now belongs to the pager.
  document.getElementById('list')!.scrollTop = 0
  await dragFinger([300, 50], [100, 50])
  await wait(SETTLED)
  expect(current.value).toBe(1)
})

test('a control that cancels the moves keeps the finger', async () => {
  // The event reaches the section before the pager around it. followFinger lets go of a finger at
  // the first cancelled move, so the pager stays at 0 although the finger goes 200 px.
  const { draw, current } = pager('pager', {}, () => [
    h('section', { key: 0, onTouchmove: (event: TouchEvent) => event.preventDefault() }, 'Slider'),
    h('section', { key: 1 }, 'Next'),
  ])
  show(draw)
  await dragFinger([300, 200], [100, 200])
  await wait(SETTLED)
  expect(current.value).toBe(0)
})

test('pages may come and go', async () => {
  const count: Ref<number> = ref(0)
  // The index 2 is asked for while there are no pages. It must be kept until they come, and then
  // be shown without an event.
  const { draw, current, events } = pager('pager', {}, () => textPages(count.value), ref(2))
  show(draw)
  await wait(50)
  count.value = 5
  await wait(50)
  expect(inSight('pager')).toEqual(['Page 2'])
  expect(events).toEqual([])

  // With two pages left the last index is 1, so the pager falls back to it and writes it to
  // `current`.
  count.value = 2
  await wait(50)
  expect(inSight('pager')).toEqual(['Page 1'])
  expect(current.value).toBe(1)

  // A page and the wish for it arrive together.
  count.value = 6
  // Both refs change before Vue draws, so the pager gets the sixth page and the index 5 in one
  // update and must not cut the index to the old count.
  current.value = 5
  await wait(SETTLED)
  expect(inSight('pager')).toEqual(['Page 5'])
})

test('a pager that was out of sight shows the page chosen meanwhile', async () => {
  const { draw, current } = pager('pager')
  const visible = ref(false)
  // With `display: none` the pager has no size, so a place worked out while it is hidden would be
  // wrong. It has to find page 2 when it comes into sight.
  show(() => h('div', { style: [FILL, { display: visible.value ? '' : 'none' }] }, [draw()]))
  await wait(50)
  current.value = 2
  await wait(50)
  visible.value = true
  await wait(100)
  expect(inSight('pager')).toEqual(['Page 2'])
})

/*
 * Mounts a swiper bound to reactive state and turns it by finger, arrows, a shorter list and
 * autoplay. showSwiper writes each index that the swiper reports back into the state, as a page
 * would, and logs its events. The tests then compare state and log with the slide that really lies
 * in the window.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { h, reactive } from 'vue'
import { dragFinger, mount, wait } from '@/testing/mount'
import USwiper from './u-swiper.vue'

// The video test replaces play and pause on the prototype of all media elements, so they have to
// be put back afterwards.
afterEach(() => void vi.restoreAllMocks())

const letters = ['a', 'b', 'c', 'd']

/** A swiper that is bound to its slide as pages bind it, and what it told. */
async function showSwiper(props: object = {}, list: unknown[] = letters) {
  const told: string[] = []
  const state = reactive({ current: 0, list })
  const { host } = mount(() =>
    h(USwiper, {
      ...{ autoplay: false, height: 200, ...props },
      list: state.list,
      current: state.current,
      'onUpdate:current': (index: number) => {
        told.push(`update ${index}`)
        state.current = index
      },
      onChange: ({ current, source }) => told.push(`change ${current} ${source}`),
      onClick: ({ index, item }) => told.push(`click ${index} ${item}`),
    }),
  )
  await wait(50)
  // Finds the slide whose left edge is within a pixel of the window's. It gives -1 while the
  // slides are between two places, which is why the tests poll it.
  const inSight = () =>
    [...host.querySelectorAll('.u-swiper__item')].findIndex(
      (slide) => Math.abs(slide.getBoundingClientRect().left) < 1,
    )
  return { host, state, told, inSight }
}

test('a finger turns the slides, and a tap tells of the one in sight', async () => {
  const { told, inSight } = await showSwiper()
  await dragFinger([350, 100], [50, 100])
  await expect.poll(inSight).toBe(1)
  await dragFinger([200, 100], [200, 100])
  await expect.poll(() => told).toEqual(['change 1 touch', 'update 1', 'click 1 b'])
})

test.each([
  { name: 'in a loop the end is followed by the start', loop: true, arrow: 'right', to: 0 },
  { name: 'without one there is no way on', loop: false, arrow: 'right', to: undefined },
  { name: 'the way back always is', loop: false, arrow: 'left', to: 2 },
])('by the arrows: $name', async ({ loop, arrow, to }) => {
  const { host, state, inSight } = await showSwiper({ loop, indicator: { showControls: true } })
  state.current = 3
  await expect.poll(inSight).toBe(3)
  const button = host.querySelector(`.u-swiper__arrow--${arrow}`)
  // Slide 3 is the last of four, so without a loop the arrow onward is not there at all.
  if (to === undefined) return expect(button).toBeNull()
  await userEvent.click(button!)
  await expect.poll(() => [state.current, inSight()]).toEqual([to, to])
})

test.each([
  { loop: true, to: 0 },
  { loop: false, to: 1 },
])('a list that shrinks below the current slide, loop $loop: $to', async ({ loop, to }) => {
  const { state, inSight } = await showSwiper({ loop })
  state.current = 3
  await expect.poll(inSight).toBe(3)
  // Index 3 is gone from a list of two: a loop goes to 0, otherwise the last slide, 1, is taken.
  state.list = ['a', 'b']
  await expect.poll(() => [state.current, inSight()]).toEqual([to, to])
})

test('a video plays while it is in sight, and holds the autoplay if asked to', async () => {
  const calls: string[] = []
  const control = (name: 'play' | 'pause') =>
    vi.spyOn(HTMLMediaElement.prototype, name).mockImplementation(function (this: HTMLElement) {
      // The log needs the element itself, hence a function with its own this. The event is sent by
      // hand, since the replaced method starts nothing that would send it.
      calls.push(`${name} ${this.id.split('-').at(-1)}`)
      this.dispatchEvent(new Event(name))
      return Promise.resolve()
    })
  control('play')
  control('pause')
  const { state } = await showSwiper(
    { autoplay: true, interval: 400, duration: 50, stopAutoplayWhenVideoPlay: true },
    ['a', '/b.mp4', 'c'],
  )
  await expect.poll(() => state.current).toBe(1)
  // Two intervals of 400 ms pass, in which autoplay would have left the video if nothing held it.
  await wait(800)
  expect([state.current, calls]).toEqual([1, ['play 1']])
  state.current = 2
  await expect.poll(() => calls).toEqual(['play 1', 'pause 1'])
  // With the video paused, autoplay runs again and goes from the last slide to the first.
  await expect.poll(() => state.current).toBe(0)
})

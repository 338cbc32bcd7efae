/*
 * Pins down when a transition tells its six events, which classes it carries and when its element
 * is hidden or created. Fake timers replace the clock, Date included, so the tests step through
 * the phases to the exact millisecond. The helper writes each event down with the time since the
 * last change of `show`, and the tests compare that log as a whole.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { mount } from '@/testing/mount'
import UTransition from './u-transition.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const EVENTS = ['BeforeEnter', 'Enter', 'AfterEnter', 'BeforeLeave', 'Leave', 'AfterLeave']

/** The control and what it told, with the ms since the last change. */
function transition(props: object) {
  const told: string[] = []
  let since = Date.now()
  // Vue takes props named like onEnter as listeners for the event, so the log needs no wrapper
  // component.
  const listeners = EVENTS.map((name) => [
    `on${name}`,
    () => told.push(`${name} ${Date.now() - since}`),
  ])
  const mounted = mount<{ show?: boolean }>(
    UTransition,
    { ...props, ...Object.fromEntries(listeners) },
    { default: () => 'content' },
  )
  const element = () => mounted.host.querySelector<HTMLElement>('.u-transition')
  return {
    told,
    element,
    async setShow(show: boolean) {
      // Reset before the prop changes, so that what is told during the same tick reads 0.
      since = Date.now()
      mounted.props.show = show
      await nextTick()
    },
  }
}

/**
 * The fade starts 50 ms after the change and lasts the default 300 ms, hence 350.
 */
const ENTERED = ['BeforeEnter 0', 'Enter 50', 'AfterEnter 350']

test('shown from the start it fades in, and is gone after it has faded out', async () => {
  const { told, element, setShow } = transition({ show: true })
  // No timer has run yet, so this is the state from which the fade starts.
  expect(getComputedStyle(element()!).opacity).toBe('0')
  await vi.advanceTimersByTimeAsync(400)
  expect(told).toEqual(ENTERED)
  expect(element()!.className).toBe(
    'u-transition u-transition--fade-enter-to u-transition--fade-enter-active',
  )

  await setShow(false)
  // Leaving takes 50 + 300 ms as well: at 349 it must still be visible, and one more millisecond
  // hides it.
  await vi.advanceTimersByTimeAsync(349)
  expect(element()!.checkVisibility()).toBe(true)
  await vi.advanceTimersByTimeAsync(1)
  expect(element()!.checkVisibility()).toBe(false)
  expect(told.slice(3)).toEqual(['BeforeLeave 0', 'Leave 50', 'AfterLeave 350'])
})

test('hidden on its way in, it never arrives', async () => {
  const { told, setShow } = transition({ show: false })
  await setShow(true)
  // 20 ms is before Enter is due at 50, so neither Enter nor AfterEnter may turn up later; the
  // times of leaving count from the second change.
  await vi.advanceTimersByTimeAsync(20)
  await setShow(false)
  await vi.advanceTimersByTimeAsync(400)
  expect(told).toEqual(['BeforeEnter 0', 'BeforeLeave 0', 'Leave 50', 'AfterLeave 350'])
})

// A duration of 100 ends at 50 + 100 = 150, while 0 falls back to 300 and ends at 350.
test.each([
  { name: 'without an animation all comes at once', props: { name: 'none' }, at: [0, 0, 0] },
  { name: 'its time can be set', props: { duration: 100 }, at: [0, 50, 150] },
  { name: 'a time of nothing counts as none', props: { duration: 0 }, at: [0, 50, 350] },
])('$name', async ({ props, at }) => {
  const { told } = transition({ show: true, ...props })
  await vi.advanceTimersByTimeAsync(400)
  expect(told).toEqual([`BeforeEnter ${at[0]}`, `Enter ${at[1]}`, `AfterEnter ${at[2]}`])
})

test('lazy content is created when it is first shown, and then stays', async () => {
  const { element, setShow } = transition({ lazyRender: true })
  expect(element()).toBeNull()
  await setShow(true)
  await setShow(false)
  await vi.advanceTimersByTimeAsync(400)
  // Once created, the element stays in the DOM although it has been hidden again.
  expect(element()!.textContent).toBe('content')
})

/*
 * Plays tweens on a real element, whose opacity and transition are bound as useTween asks, and
 * measures what the browser draws. The clock is the real one, so the checks compare against bounds
 * or poll.
 */
import { h, nextTick, shallowRef } from 'vue'
import { expect, test, vi } from 'vitest'
import { mount } from '@/testing/mount'
import { useTween } from './use-tween'

function showTween(duration?: number) {
  let play!: ReturnType<typeof useTween>['play']
  const box = shallowRef<HTMLElement>()
  mount({
    setup() {
      const tween = useTween(
        () => duration,
        () => box.value,
      )
      play = tween.play
      return () =>
        h('p', {
          ref: box,
          style: { opacity: tween.progress.value, transition: tween.motion.value },
        })
    },
  })
  const style = () => getComputedStyle(box.value!)
  return { play, style, opacity: () => Number(style().opacity) }
}

test('it takes its time, and 200 ms for none', async () => {
  for (const [given, ms] of [
    [400, 400],
    [0, 200],
  ] as const) {
    const { play, style, opacity } = showTween(given)
    const start = performance.now()
    // The promise of play resolves once the way has begun; only the callback marks its end.
    await new Promise<void>((resolve) => void play(1, resolve))
    // One millisecond of slack allows for rounding between the timer and the clock.
    expect(performance.now() - start).toBeGreaterThanOrEqual(ms - 1)
    expect(style().transitionDuration).toBe(`${ms / 1000}s`)
    await expect.poll(opacity).toBe(1)
  }
})

test('a new way starts where the last one is left, whose end nobody hears of', async () => {
  const { play, opacity } = showTween(1000)
  const [first, second] = [vi.fn(), vi.fn()]
  void play(1, first)
  await expect.poll(opacity).toBeGreaterThan(0.2)
  const turnedAt = opacity()
  await play(0, second)
  await nextTick()
  // The way back has already begun, so half of the height reached is enough to show that it did
  // not jump to 0.
  expect(opacity()).toBeGreaterThan(turnedAt / 2)
  await expect.poll(() => second.mock.calls.length).toBe(1)
  await expect.poll(opacity).toBeLessThan(0.1)
  // The second play cleared the first one's timer, so that callback can no longer come.
  expect(first).not.toHaveBeenCalled()
})

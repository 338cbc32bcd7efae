import { h, shallowRef } from 'vue'
import { expect, test, vi } from 'vitest'
import { mount, wait } from '@/testing/mount'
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
  return { play, opacity: () => Number(getComputedStyle(box.value!).opacity) }
}

test('it takes its time, and 200 ms for none', async () => {
  for (const [given, ms] of [
    [400, 400],
    [0, 200],
  ] as const) {
    const { play, opacity } = showTween(given)
    const start = performance.now()
    await new Promise<void>((resolve) => void play(1, resolve))
    expect(performance.now() - start).toBeGreaterThanOrEqual(ms - 1)
    expect(performance.now() - start).toBeLessThan(ms + 150)
    await expect.poll(opacity).toBe(1)
  }
})

test('a new way starts where the last one is left, whose end nobody hears of', async () => {
  const { play, opacity } = showTween(1000)
  const [first, second] = [vi.fn(), vi.fn()]
  void play(1, first)
  await expect.poll(opacity).toBeGreaterThan(0.2)
  const turnedAt = opacity()
  void play(0, second)
  await wait(50)
  expect(opacity()).toBeGreaterThan(turnedAt / 2)
  await expect.poll(() => second.mock.calls.length, { timeout: 2000 }).toBe(1)
  expect(opacity()).toBeLessThan(0.1)
  expect(first).not.toHaveBeenCalled()
})

/*
 * Checks in fake time that a failed ring tone is tried again until the ringing stops.
 */
import { expect, test, vi } from 'vitest'
import { loopSound } from '@/platform/device/sound'
import { callTimers } from './call-timers'

vi.mock('@/platform/device/sound', () => ({ loopSound: vi.fn(() => () => {}) }))
vi.mock('@/platform/device/vibration', () => ({ vibrate: vi.fn() }))

test('a ring tone that was lost on the way is played as soon as it comes', () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  const play = vi.mocked(loopSound)
  callTimers.startVibrate()
  // Reporting the failure forgets the tone, so the ring at 2 s starts it anew; the later rings
  // find it playing.
  play.mock.lastCall![1]('NotSupportedError')
  vi.advanceTimersByTime(10_000)
  expect(play).toHaveBeenCalledTimes(2)
  callTimers.stopVibrate()
  vi.advanceTimersByTime(10_000)
  expect(play).toHaveBeenCalledTimes(2)
})

/*
 * Plays sounds in the browser itself and checks that a loop goes on until it is ended and that
 * errors are told only before that.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { wait } from '../elements/testing'
import { loopSound } from './sound'

test('the ring tone goes on until it is ended', async () => {
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play')
  const onError = vi.fn()
  await userEvent.click(document.body)
  const end = loopSound('/static/audio/ring.wav', onError)
  const player = play.mock.contexts[0] as HTMLAudioElement
  await expect.poll(() => player.currentTime).toBeGreaterThan(0.1)
  // Jumps close to the end, so that a time below 1 shows the loop has begun again; this needs a
  // tone longer than 1.1 seconds.
  player.currentTime = player.duration - 0.1
  await expect.poll(() => player.currentTime).toBeLessThan(1)
  expect(player.paused).toBe(false)
  end()
  expect(player.paused).toBe(true)
  expect(onError).not.toHaveBeenCalled()
})

test('what cannot be played is told, but not after its end', async () => {
  const onError = vi.fn()
  loopSound('/static/none.wav', onError)
  await expect.poll(() => onError.mock.lastCall).toEqual(['NotSupportedError'])
  // Ended at once, before its failure arrives; the wait below gives that failure time to show up
  // as a second call.
  loopSound('/static/none.wav', onError)()
  await wait(200)
  expect(onError).toHaveBeenCalledOnce()
})

/*
 * Overlaps microphone requests on one capturer and checks that the outdated ones give neither
 * stream nor error.
 */
import { expect, test } from 'vitest'
import { createCapturer } from './capture'

test('nothing stays on that nobody waits for any more, also while the browser still asks', async () => {
  const opened: MediaStreamTrack[] = []
  const devices = navigator.mediaDevices
  const open = devices.getUserMedia.bind(devices)
  // Records each track the browser hands out, so that those of discarded streams can be checked
  // too.
  devices.getUserMedia = async (wish) => {
    const stream = await open(wish)
    opened.push(...stream.getTracks())
    return stream
  }
  const capturer = createCapturer()
  const first = capturer.open({ microphone: true })
  const second = capturer.open({ microphone: true })
  expect(await first).toEqual({})
  expect((await second).stream?.active).toBe(true)
  const third = capturer.open({ microphone: true })
  // The third request is still pending here; its stream is stopped on arrival.
  capturer.close()
  expect(await third).toEqual({})
  expect(opened.map(({ readyState }) => readyState)).toEqual(['ended', 'ended', 'ended'])
})

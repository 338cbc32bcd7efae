/*
 * Checks when a socket reports its end and what else ends with it. Some tests use real
 * connections; those about silence replace WebSocket with a stub and run on fake timers. Whether a
 * backend sends alive frames is remembered in socket.ts for all sockets, so that state carries
 * over from one test to the next.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { request } from './request'
import { openSocket } from './socket'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

/** The connections that are opened from now on, for the test to speak for the backend. */
function watchLines() {
  // Each stub adds itself on construction, so lines[0] is the first connection opened; openSocket
  // then sets the handlers on it.
  const lines: { onmessage?: (event: { data: string }) => void; close: () => void }[] = []
  const stub = class {
    close = vi.fn()
    constructor() {
      lines.push(this)
    }
  }
  vi.stubGlobal('WebSocket', stub)
  return lines
}

test.each([
  ['where nobody listens', 'http://localhost:1/ws'],
  ['that is none', 'https://'],
])('a connection to an address %s breaks once, and not after a close of ours', async (_, url) => {
  const onClose = vi.fn()
  openSocket(url, { onClose })
  const closedByUs = vi.fn()
  // Closed before its failure can arrive, so that failure must find the socket closed and stay
  // unreported.
  openSocket(url, { onClose: closedByUs }).close()

  await expect.poll(() => onClose.mock.calls).toEqual([[expect.stringMatching(/./), 1006]])
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(onClose).toHaveBeenCalledOnce()
  expect(closedByUs).not.toHaveBeenCalled()
})

test('a connection ends with the network', () => {
  const onClose = vi.fn()
  openSocket(location.href, { onClose })
  // The first event closes the socket and removes its listener; the second must change nothing.
  for (let lost = 0; lost < 2; lost++) window.dispatchEvent(new Event('offline'))
  expect(onClose.mock.calls).toEqual([['no network', 1006]])
})

test('a line that dies without a word ends after 25 seconds, once the backend has told that it is alive', () => {
  vi.useFakeTimers()
  const lines = watchLines()
  const ask = vi.spyOn(window, 'fetch').mockResolvedValue(new Response())
  const [onMessage, onClose] = [vi.fn(), vi.fn()]
  const open = () => openSocket('/ws', { onMessage, onClose })

  // An older backend tells nothing while nothing happens.
  open()
  // This must come before any alive frame: once one is heard, every socket gets a deadline, and
  // the hour of silence would end this one.
  lines[0]!.onmessage!({ data: 'news' })
  vi.advanceTimersByTime(3_600_000)
  expect(onClose).not.toHaveBeenCalled()

  // Six frames come 10 seconds apart, each starting the 25 seconds anew. After the last, 24999 ms
  // pass without an end, and one more brings it.
  for (let beats = 0; beats < 6; beats++) {
    lines[0]!.onmessage!({ data: '{"type":"alive"}' })
    vi.advanceTimersByTime(beats < 5 ? 10_000 : 24_999)
  }
  expect([onClose.mock.calls, ask.mock.calls]).toEqual([[], []])
  vi.advanceTimersByTime(1)
  expect(onClose.mock.calls).toEqual([['silence', 1006]])
  expect(lines[0]!.close).toHaveBeenCalledOnce()
  // Its other connections are most likely dead, too.
  expect(ask).toHaveBeenCalledTimes(6)

  // The next one may not even open.
  open()
  // The deadline starts on connecting, so a line that never opens ends too.
  vi.advanceTimersByTime(25_000)
  expect(onClose).toHaveBeenCalledTimes(2)
  open().close()
  vi.runAllTimers()
  expect(onClose).toHaveBeenCalledTimes(2)
  // Alive frames are kept from the caller.
  expect(onMessage.mock.calls).toEqual([['news']])
})

test('what waits for an answer ends with a line that has died, and what was just asked does not', async () => {
  vi.useFakeTimers()
  const lines = watchLines()
  vi.spyOn(window, 'fetch').mockImplementation(
    (_, init) =>
      new Promise((_, reject) => {
        const signal = init!.signal!
        // Like the real fetch, the stub rejects with the signal's reason, which becomes the error
        // text.
        signal.addEventListener('abort', () => reject(signal.reason as Error))
      }),
  )
  openSocket('/ws', {})
  lines[0]!.onmessage!({ data: '{"type":"alive"}' })
  const onAnswer = vi.fn()
  void request({ url: '/api/old' }).then(onAnswer)
  await vi.advanceTimersByTimeAsync(20_000)
  void request({ url: '/api/new' }).then(onAnswer)
  await vi.advanceTimersByTimeAsync(5_000)
  // At 25 seconds the old request has waited 25 and the new one 5, so just one answer is in.
  expect(onAnswer.mock.calls).toEqual([[{ error: 'the line is dead' }]])
})

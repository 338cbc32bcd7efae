/*
 * Opens websockets inside the process with `injectWS`, and checks heartbeats, turns for other
 * requests and the largest frame. `server.ready()` comes before each of these, since routes are
 * loaded only then. The limit on waiting bytes is checked on a plain object whose buffer never
 * drains.
 */
import type { WebSocket } from '@fastify/websocket'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { createBackend } from '../server'
import { startWorld } from '../testing/world'
import { createSockets, LARGEST_FRAME_BYTES } from './sockets'

afterEach(() => void vi.useRealTimers())

test('an app hears at once and every 10 seconds that its line is alive, and is gone when it answers no more', async () => {
  const { server } = await createBackend({ stateFolder: undefined })
  onTestFinished(() => server.close())
  await server.ready()
  // Only the interval functions are faked: the beats wait for the test to move time, while sockets
  // and polling go on.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const heard: string[] = []
  const onInit = (socket: WebSocket) => {
    socket.on('message', (data: Buffer) => heard.push(String(data)))
    // Browsers answer by themselves.
    socket.on('ping', () => socket.pong())
  }
  await server.injectWS('/api/im', {}, { onInit })
  // Nothing here answers its pings: the beats at 0, 10 and 20 seconds stay unanswered, and the one
  // at 30 ends it.
  await server.injectWS('/api/push')

  for (let beats = 1; beats <= 5; beats++) {
    await expect.poll(() => heard).toEqual(Array(beats).fill('{"type":"alive"}'))
    vi.advanceTimersByTime(10_000)
  }
  await expect.poll(() => server.websocketServer.clients.size).toBe(1)
})

test('however many frames an app sends at once, others are answered between them', async () => {
  const { server } = await startWorld()
  await server.ready()
  const FRAMES = 1000
  let answers = 0
  const socket = await server.injectWS(
    '/api/im',
    {},
    { onInit: (opened) => opened.on('message', () => answers++) },
  )
  for (let frame = 0; frame < FRAMES; frame++) socket.send('{"type":"login"}')
  await server.inject('/api/common/post/tags')
  // Were the frames worked through in one go, all 1000 answers would be there before this
  // request's.
  expect(answers).toBeLessThan(FRAMES / 2)
  await expect.poll(() => answers).toBe(FRAMES)
})

test('an app that reads nothing any more is cut off before it fills the memory', () => {
  const socket = {
    readyState: 1,
    bufferedAmount: 0,
    send: (text: string) => void (socket.bufferedAmount += text.length),
    ping: vi.fn(),
    close: vi.fn(),
    terminate: vi.fn(),
    on: vi.fn(),
  }
  const sockets = createSockets<number, object>()
  sockets.add(1, socket)
  const frame = { text: 'x'.repeat(LARGEST_FRAME_BYTES) }
  // JSON adds 11 letters to each frame, so after four of them just over 4 MiB wait, and the fifth
  // call terminates instead of sending.
  while (!socket.terminate.mock.calls.length) sockets.send(1, frame)
  expect(socket.bufferedAmount).toBeLessThan(10 * LARGEST_FRAME_BYTES)
})

test('a frame that no app of ours sends ends its connection before it is read', async () => {
  const { server } = await startWorld()
  await server.ready()
  const socket = await server.injectWS('/api/im')
  const code = new Promise((resolve) => socket.on('close', resolve))
  socket.send('x'.repeat(LARGEST_FRAME_BYTES + 1))
  expect(await code).toBe(1009)
})

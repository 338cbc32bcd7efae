import type { WebSocket } from '@fastify/websocket'
import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { createBackend } from '../server'
import { startWorld } from '../testing/world'
import { LARGEST_FRAME_BYTES } from './sockets'

afterEach(() => void vi.useRealTimers())

test('an app hears at once and every 10 seconds that its line is alive, and is gone when it answers no more', async () => {
  const { server } = await createBackend({ stateFolder: undefined })
  onTestFinished(() => server.close())
  await server.ready()
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  const heard: string[] = []
  const onInit = (socket: WebSocket) => {
    socket.on('message', (data: Buffer) => heard.push(String(data)))
    // Browsers answer by themselves.
    socket.on('ping', () => socket.pong())
  }
  await server.injectWS('/api/im', {}, { onInit })
  await server.injectWS('/api/push')

  for (let beats = 1; beats <= 5; beats++) {
    await expect.poll(() => heard).toEqual(Array(beats).fill('{"type":"alive"}'))
    vi.advanceTimersByTime(10_000)
  }
  await expect.poll(() => server.websocketServer.clients.size).toBe(1)
})

test('a frame that no app of ours sends ends its connection before it is read', async () => {
  const { server } = await startWorld()
  await server.ready()
  const socket = await server.injectWS('/api/im')
  const code = new Promise((resolve) => socket.on('close', resolve))
  socket.send('x'.repeat(LARGEST_FRAME_BYTES + 1))
  expect(await code).toBe(1009)
})

import type { AliveFrame } from '../../src/platform/network/socket'

/** What is used of a websocket. */
export interface OpenSocket {
  readonly readyState: number
  /** Bytes that wait for a slow line. */
  readonly bufferedAmount: number
  send(text: string): void
  ping(): void
  close(code?: number, reason?: string): void
  terminate(): void
  on(event: 'close' | 'error' | 'pong', listener: () => void): void
  on(event: 'message', listener: (data: Buffer) => void): void
}

/** The largest frames are a call's offers, of some ten thousand letters. */
export const LARGEST_FRAME_BYTES = 1024 * 1024

const MOST_WAITING_BYTES = 4 * LARGEST_FRAME_BYTES

/** Ends a connection that takes nothing any more, or all that is sent there would be kept: its app reads it from the API. */
export function sendText(socket: OpenSocket, text: string): void {
  if (socket.bufferedAmount > MOST_WAITING_BYTES) socket.terminate()
  else socket.send(text)
}

/** Open connections by whom they belong to. */
export interface Sockets<Owner, Frame extends object = object> {
  add(owner: Owner, socket: OpenSocket): void
  /** Whether anybody was there to hear it. */
  send(owner: Owner, frame: Frame): boolean
  /** Sends each connection a frame of its own. */
  sendEach(owner: Owner, frameFor: (socket: OpenSocket) => Frame): void
  isOnline(owner: Owner): boolean
  close(owner: Owner): void
}

export function createSockets<Owner, Frame extends object>(): Sockets<Owner, Frame> {
  const open = new Map<Owner, Set<OpenSocket>>()
  const of = (owner: Owner) => open.get(owner) ?? new Set<OpenSocket>()

  return {
    add(owner, socket) {
      const sockets = of(owner)
      open.set(owner, sockets.add(socket))
      socket.on('error', () => socket.terminate())
      socket.on('close', () => {
        sockets.delete(socket)
        if (!sockets.size) open.delete(owner)
      })
    },
    send(owner, frame) {
      const text = JSON.stringify(frame)
      of(owner).forEach((socket) => sendText(socket, text))
      return of(owner).size > 0
    },
    sendEach: (owner, frameFor) =>
      of(owner).forEach((socket) => sendText(socket, JSON.stringify(frameFor(socket)))),
    isOnline: (owner) => of(owner).size > 0,
    close: (owner) => of(owner).forEach((socket) => socket.close(4001, 'signed out')),
  }
}

/** The `readyState` of a connection that neither side has ended. */
const OPEN = 1

/**
 * Hands over the records that come in as JSON texts. Their type is what our own app sends: others may send anything. A
 * frame that cannot be dealt with ends its connection, nothing else.
 */
export function onFrame<Frame extends object>(
  socket: OpenSocket,
  take: (frame: Frame) => void,
): void {
  socket.on('message', (data) => {
    // Who was shut out may leave the other end open for a while.
    if (socket.readyState !== OPEN) return
    try {
      const frame: unknown = JSON.parse(data.toString())
      if (typeof frame === 'object' && frame) take(frame as Frame)
    } catch (error) {
      console.error('[socket] a frame failed', error)
      socket.close(1011, 'frame failed')
    }
  })
}

const ALIVE: AliveFrame = '{"type":"alive"}'
const BEAT_MS = 10_000
/** An app may be on a bad line for a while. */
const MOST_UNANSWERED = 3

/** Lets an app notice that its line has died, and ends the connection of one that has gone without a word. */
export function keepAlive(socket: OpenSocket): void {
  let unanswered = 0
  function beat() {
    if (unanswered++ === MOST_UNANSWERED) return socket.terminate()
    socket.ping()
    socket.send(ALIVE)
  }
  // At once, too: who has not heard it yet would wait for news on a dead line.
  beat()
  const beating = setInterval(beat, BEAT_MS)
  socket.on('pong', () => (unanswered = 0))
  socket.on('close', () => clearInterval(beating))
}

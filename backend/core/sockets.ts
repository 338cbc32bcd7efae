/** What is used of a websocket. */
export interface OpenSocket {
  send(text: string): void
  close(code?: number, reason?: string): void
  terminate(): void
  on(event: 'close' | 'error', listener: () => void): void
  on(event: 'message', listener: (data: Buffer) => void): void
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
      of(owner).forEach((socket) => socket.send(text))
      return of(owner).size > 0
    },
    sendEach: (owner, frameFor) =>
      of(owner).forEach((socket) => socket.send(JSON.stringify(frameFor(socket)))),
    isOnline: (owner) => of(owner).size > 0,
    close: (owner) => of(owner).forEach((socket) => socket.close(4001, 'signed out')),
  }
}

/**
 * Hands over the records that come in as JSON texts. Their type is what our own app sends: others may send anything. A
 * frame that cannot be dealt with ends its connection, nothing else.
 */
export function onFrame<Frame extends object>(
  socket: OpenSocket,
  take: (frame: Frame) => void,
): void {
  socket.on('message', (data) => {
    try {
      const frame: unknown = JSON.parse(data.toString())
      if (typeof frame === 'object' && frame) take(frame as Frame)
    } catch (error) {
      console.error('[socket] a frame failed', error)
      socket.close(1011, 'frame failed')
    }
  })
}

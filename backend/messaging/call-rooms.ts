import type { Backend } from '../core/backend'
import type { OpenSocket } from '../core/sockets'

/** Brings the apps of a call together, so that they can send sound and pictures to each other directly. */
export interface CallRooms {
  take(userId: number, socket: OpenSocket, frame: Record<string, unknown>): void
}

/**
 * Whether the call was offered in a conversation of this user's. Only the one that named the room first counts, or a
 * stranger who knows its number could name it again elsewhere and listen in.
 */
const isInvited = ({ db }: Backend, userId: number, roomId: number): boolean =>
  db.one(
    `select 1 from conversations
     where :userId in (buyerUserId, dealerUserId) and id = (select conversationId from messages
       where iif(msgType = 'call', content ->> 'roomId', 0) = :roomId order by id limit 1)`,
    { roomId, userId },
  ) !== undefined

/**
 * Frames after a login: {type: "join", roomId} gives {type: "joined", roomId, peers}, where `peers` counts who is there
 * already. {type: "signal", roomId, data} goes to the others as it is; {type: "leave", roomId}, and a lost connection,
 * reach them as {type: "left", roomId}.
 */
export function serveCallRooms(backend: Backend): CallRooms {
  const rooms = new Map<number, Set<OpenSocket>>()

  function tellOthers(socket: OpenSocket, roomId: number, frame: object): void {
    const text = JSON.stringify(frame)
    for (const other of rooms.get(roomId) ?? []) if (other !== socket) other.send(text)
  }

  function leave(socket: OpenSocket, roomId: number): void {
    const members = rooms.get(roomId)
    if (!members?.delete(socket)) return
    if (members.size) tellOthers(socket, roomId, { type: 'left', roomId })
    else rooms.delete(roomId)
  }

  function join(socket: OpenSocket, roomId: number): void {
    const members = rooms.get(roomId) ?? new Set()
    if (members.has(socket)) return
    socket.send(JSON.stringify({ type: 'joined', roomId, peers: members.size }))
    rooms.set(roomId, members.add(socket))
    socket.on('close', () => leave(socket, roomId))
  }

  return {
    take(userId, socket, { type, data, ...frame }) {
      const roomId = Number(frame.roomId)
      if (type === 'join' && isInvited(backend, userId, roomId)) join(socket, roomId)
      if (type === 'signal' && rooms.get(roomId)?.has(socket))
        tellOthers(socket, roomId, { type, roomId, data })
      if (type === 'leave') leave(socket, roomId)
    },
  }
}

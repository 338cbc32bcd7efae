import type { AppFrame, ServiceFrame } from '../../src/native-modules/im-frames'
import type { Backend } from '../core/backend'
import { sendText, type OpenSocket } from '../core/sockets'
import { otherOf } from './conversations'
import { isSimulated } from './played-calls'
import type { ConversationRow } from './schema'

/** Brings the apps of a call together, so that they can send sound and pictures to each other directly. */
export interface CallRooms {
  take(userId: number, socket: OpenSocket, frame: AppFrame): void
}

/**
 * The conversation of this user's in which the call was offered. Only the one that named the room first counts, or a
 * stranger who knows its number could name it again elsewhere and listen in.
 */
const offeredIn = ({ db }: Backend, userId: number, roomId: number) =>
  db.one<ConversationRow>(
    `select * from conversations
     where :userId in (buyerUserId, dealerUserId) and id = (select conversationId from messages
       where iif(msgType = 'call', content ->> 'roomId', 0) = :roomId order by id limit 1)`,
    { roomId, userId },
  )

/**
 * Whether the simulated world is on the phone for somebody. An app marks what it says, and stays the one in the call when
 * its line is lost.
 */
function isPlayedOnPhone(
  backend: Backend,
  conversation: ConversationRow,
  userId: number,
  roomId: number,
) {
  const { id: conversationId } = conversation
  return (
    isSimulated(backend, conversation, userId) &&
    !backend.db.one(
      `select 1 from messages where conversationId = :conversationId and senderUserId = :userId and imMsgKey <> ''
         and iif(msgType = 'call', content ->> 'roomId', 0) = :roomId`,
      { conversationId, userId, roomId },
    )
  )
}

export function serveCallRooms(backend: Backend): CallRooms {
  const rooms = new Map<number, Set<OpenSocket>>()

  function tellOthers(socket: OpenSocket, roomId: number, frame: ServiceFrame): void {
    const text = JSON.stringify(frame)
    for (const other of rooms.get(roomId) ?? []) if (other !== socket) sendText(other, text)
  }

  function leave(socket: OpenSocket, roomId: number): void {
    const members = rooms.get(roomId)
    if (!members?.delete(socket)) return
    if (members.size) tellOthers(socket, roomId, { type: 'left', roomId })
    else rooms.delete(roomId)
  }

  function join(userId: number, socket: OpenSocket, roomId: number): void {
    const members = rooms.get(roomId) ?? new Set()
    const conversation = offeredIn(backend, userId, roomId)
    if (!conversation || members.has(socket)) return
    const joined: ServiceFrame = {
      type: 'joined',
      roomId,
      peers: members.size,
      isSimulated: isPlayedOnPhone(backend, conversation, otherOf(conversation, userId), roomId),
      iceServers: backend.settings.iceServers,
    }
    socket.send(JSON.stringify(joined))
    rooms.set(roomId, members.add(socket))
    socket.on('close', () => leave(socket, roomId))
  }

  return {
    take(userId, socket, frame) {
      if (!('roomId' in frame)) return
      const roomId = Number(frame.roomId)
      if (frame.type === 'join') join(userId, socket, roomId)
      if (frame.type === 'signal' && rooms.get(roomId)?.has(socket))
        tellOthers(socket, roomId, { type: 'signal', roomId, data: frame.data })
      if (frame.type === 'leave') leave(socket, roomId)
    },
  }
}

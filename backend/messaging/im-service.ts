import type { FastifyInstance, FastifyRequest } from 'fastify'
import type { MessageType } from '../../src/api/conversations'
import type {
  AppFrame,
  ImAnswer,
  ImMessage,
  ServiceFrame,
} from '../../src/native-modules/im-frames'
import { callFor } from '../accounts/call-as'
import { nameOf } from '../accounts/people'
import { findUser } from '../accounts/users'
import type { Backend } from '../core/backend'
import { Failure } from '../core/failures'
import { API } from '../core/http'
import { randomKey } from '../core/secrets'
import { onFrame, sendText, type OpenSocket } from '../core/sockets'
import { sameInAll } from '../core/texts'
import { readUpload } from '../core/uploads'
import { fileAddress, fileKey } from '../files/keys'
import { findFile, saveFile } from '../files/store'
import { APP_ID } from '../push'
import { pushTo } from '../push/deliver'
import { readCallSignal } from './call-signals'
import { serveCallRooms, type CallRooms } from './call-rooms'
import { cardTypeOf } from './cards'
import { conversationOf } from './conversations'
import { whyUnreachable } from './unreachable'
import { isUserSig } from './user-sig'

const text = (value: unknown): string => (typeof value === 'string' ? value.slice(0, 20_000) : '')

const SHOWN_AS_SENT: readonly string[] = ['text', 'image', 'video', 'file']

/** What a chat shows of a message until it has the backend's copy. */
function asShown({ msgType, text: words, data, desc }: ImMessage): {
  msgType: string
  text: string
} {
  if (SHOWN_AS_SENT.includes(msgType)) return { msgType, text: text(words) }
  // A call's signal works as it comes. What a card shows comes from the backend alone, never from its sender.
  return readCallSignal(text(data))
    ? { msgType: 'call', text: text(data) }
    : { msgType: 'text', text: text(desc) }
}

function pushFrame(
  backend: Backend,
  fromUserId: number,
  toUserId: number,
  message: ImMessage,
  conversationId: number,
) {
  const signal = readCallSignal(text(message.data))
  pushTo(backend, toUserId, {
    // Not the one that the sender gives: nobody writes under the name of the platform.
    title: nameOf(backend, fromUserId),
    body: sameInAll(text(message.pushDesc)),
    payload: signal
      ? { v: 1, t: 'call_invite', id: conversationId, kind: signal.callType, room: signal.roomId }
      : { v: 1, t: 'new_message', id: conversationId, cid: conversationId },
  })
}

interface Service {
  backend: Backend
  rooms: CallRooms
  /** What was answered lately to a send, by its message's key. */
  sent: Map<string, { msgKey: string; msgTime: number }>
  /** At which address each connection has reached the service: files load from there. */
  origins: WeakMap<OpenSocket, string>
}

/**
 * Puts a message into the history, as its sender's app does once it is delivered: on a bad line, that call may never come.
 * What it refuses is for the app to hear. A call is the app's alone: whoever cannot report it gives it up without a word,
 * and the other phone would go on ringing.
 */
function keepInHistory(
  backend: Backend,
  fromUserId: number,
  { msgType: sentAs, text: words, data, fileUrl, fileName }: ImMessage,
  sent: { imMsgKey: string; imMsgTime: number; conversationId: number },
) {
  const isAsSent = SHOWN_AS_SENT.includes(sentAs)
  const msgType = isAsSent ? (sentAs as MessageType) : cardTypeOf(text(data))
  if (!msgType) return
  const body = {
    ...sent,
    msgType,
    content: text(isAsSent ? words : data),
    fileUrl: text(fileUrl),
    fileName: text(fileName),
    fileSize: findFile(backend, fileKey(text(fileUrl)))?.size ?? 0,
  }
  try {
    callFor(backend, fromUserId, 'POST /common/im/message/sent', { body })
  } catch (error) {
    if (!(error instanceof Failure)) throw error
  }
}

const REMEMBERED = 1000

/** The key follows from the mark, so that it stays the same after a restart, too. */
const keyOf = (mark: string) => (/^[\w-]{16,64}$/.test(mark) ? mark : randomKey())

function deliver(
  { backend, sent, origins }: Service,
  fromUserId: number,
  { id, ...message }: ImMessage & { id: number },
): ImAnswer {
  const toUserId = Number(message.toUserId)
  const conversationId = conversationOf(backend, fromUserId, toUserId)
  if (!conversationId || !findUser(backend, fromUserId))
    return { type: 'failed', id, message: '20003 no conversation with this user' }
  // The app then asks the backend, which tells the reason.
  if (whyUnreachable(backend, toUserId, fromUserId))
    return { type: 'failed', id, message: '20007 this user takes no messages' }
  const msgKey = keyOf(text(message.mark))
  const known = sent.get(msgKey)
  if (known) return { type: 'sent', id, ...known }
  const msgTime = Math.floor(backend.clock.now() / 1000)
  keepInHistory(backend, fromUserId, message, {
    imMsgKey: msgKey,
    imMsgTime: msgTime,
    conversationId,
  })
  sent.set(msgKey, { msgKey, msgTime })
  if (sent.size > REMEMBERED) sent.delete(sent.keys().next().value!)
  const key = fileKey(text(message.fileUrl))
  backend.imSockets.sendEach(toUserId, (socket) => ({
    type: 'message',
    msgKey,
    msgTime,
    fromUserId: String(fromUserId),
    peerUserId: String(fromUserId),
    ...asShown(message),
    // Always an address of ours: a phone that gets the message calls no other server.
    cdnUrl: fileAddress(backend, origins.get(socket)!, key),
    fileName: text(message.fileName),
    fileSize: Number(message.fileSize) || 0,
    customData: text(message.data),
    customDesc: text(message.desc),
  }))
  pushFrame(backend, fromUserId, toUserId, message, conversationId)
  return { type: 'sent', id, msgKey, msgTime }
}

function serveSocket(service: Service, socket: OpenSocket, origin: string) {
  const { backend, rooms, origins } = service
  let userId: number | undefined
  const answer = (frame: ServiceFrame) => sendText(socket, JSON.stringify(frame))

  onFrame(socket, (frame: AppFrame) => {
    if (frame.type === 'login' && !userId) {
      if (
        frame.sdkAppId !== APP_ID ||
        !isUserSig(backend, Number(frame.userId), text(frame.userSig))
      )
        return answer({ type: 'refused', message: '70003 wrong signature' })
      userId = Number(frame.userId)
      origins.set(socket, origin)
      backend.imSockets.add(userId, socket)
      return answer({ type: 'loggedIn' })
    }
    if (!userId) return
    if (frame.type === 'send') answer(deliver(service, userId, frame))
    else rooms.take(userId, socket, frame)
  })
}

/**
 * Stands in for the instant-messaging service, at "/api/im". It closes the connection with code 4001 when the user is
 * signed out everywhere. A file goes ahead of its message, to POST /api/im/files in the form field "file" with
 * "Authorization: Bearer <userId>.<userSig>", which gives {url}.
 */
export function serveInstantMessages(server: FastifyInstance, backend: Backend): void {
  const service: Service = {
    backend,
    rooms: serveCallRooms(backend),
    sent: new Map(),
    origins: new WeakMap(),
  }
  const originOf = ({ protocol, host }: FastifyRequest) => `${protocol}://${host}`
  server.get(`${API}/im`, { websocket: true }, (socket, request) =>
    serveSocket(service, socket, originOf(request)),
  )
  server.post(`${API}/im/files`, async (request, reply) => {
    const [, userId, userSig] =
      /^Bearer (\d+)\.(.+)$/.exec(request.headers.authorization ?? '') ?? []
    if (!isUserSig(backend, Number(userId), userSig ?? '')) return reply.code(403).send()
    const file = await readUpload(request)
    if (!file) return reply.code(400).send()
    const { key } = await saveFile(backend, Number(userId), file)
    return { url: fileAddress(backend, originOf(request), key) }
  })
}

import type { ChatMessageRecord, MessageType } from '@/api/conversations'
import { sessionNickname } from '@/stores/session'
import { isTerminalCallAction, parseCallSignal, type CallSignal } from '../call/call-signal'
import { isCardType, parseCardSnapshot, type CardSnapshot } from './chat-card'

/** How a message is drawn. */
export type ChatKind = 'text' | 'image' | 'video' | 'file' | 'audio' | 'card' | 'call'

/** A message as one of the two sees it. Pictures and files are object keys or addresses. */
export interface ChatMessage {
  /** The backend's id, or one below 0 while the backend's copy is not there. */
  id: number
  /** Sent by the viewer. */
  out: boolean
  senderName: string
  avatar: string
  kind: ChatKind
  msgType: MessageType
  text: string
  mediaUrl: string
  fileName: string
  fileSize: number
  isRecalled: boolean
  createdAt: string
  aiHint: string
  /** What its sender's app knows it by, "" for a message of another origin. */
  imMsgKey: string
  card?: CardSnapshot
  call?: CallSignal
  /** Only the apps read it. */
  hidden: boolean
}

interface SenderProfile {
  name: string
  avatar: string
}

/** Of whoever has written, by their user id. */
export type SenderProfiles = ReadonlyMap<number, SenderProfile>

const MEDIA_KINDS: readonly string[] = ['image', 'video', 'file', 'audio'] satisfies ChatKind[]

function kindOf(msgType: MessageType): ChatKind {
  if (isCardType(msgType)) return 'card'
  // A call shows as one only once it is over.
  return MEDIA_KINDS.includes(msgType) ? (msgType as ChatKind) : 'text'
}

/** A signal may have been written down by the backend for somebody else than who has sent it. */
function senderOf(
  { senderUserName: name, senderUserAvatar: avatar }: ChatMessageRecord,
  out: boolean,
  call: CallSignal | undefined,
  senders: SenderProfiles,
): SenderProfile {
  if (!call) return { name, avatar }
  if (out) return { name: sessionNickname.value, avatar: '' }
  return senders.get(call.fromUserId) ?? { name, avatar }
}

/** A record of the history as the viewer sees it. */
export function buildChatMessage(
  record: ChatMessageRecord,
  viewerUserId: number,
  senders: SenderProfiles = new Map(),
): ChatMessage {
  const { id, msgType, content, fileUrl, fileName, fileSize, createdAt, aiHint, imMsgKey } = record
  const call = msgType === 'call' ? parseCallSignal(content) : undefined
  const out = (call?.fromUserId || record.senderUserId) === viewerUserId
  const sender = senderOf(record, out, call, senders)
  return {
    id,
    out,
    senderName: sender.name,
    avatar: sender.avatar,
    kind: kindOf(msgType),
    msgType,
    text: content,
    mediaUrl: fileUrl,
    fileName,
    fileSize,
    isRecalled: record.isRecalled === 1,
    createdAt,
    aiHint,
    imMsgKey,
    card: isCardType(msgType) ? parseCardSnapshot(content, msgType) : undefined,
    call,
    hidden: call !== undefined && !isTerminalCallAction(call.action),
  }
}

/** A page of the history, which comes newest first, as the viewer reads it: oldest first. */
export function buildChatMessages(
  records: readonly ChatMessageRecord[],
  viewerUserId: number,
): ChatMessage[] {
  const senders = new Map(
    // The first one of each sender counts.
    records
      .toReversed()
      .map(({ senderUserId, senderUserName: name, senderUserAvatar: avatar }) => [
        senderUserId,
        { name, avatar },
      ]),
  )
  return records.toReversed().map((record) => buildChatMessage(record, viewerUserId, senders))
}

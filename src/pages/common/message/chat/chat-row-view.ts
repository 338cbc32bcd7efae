import type { OrderRole } from '@/api/order-status'
import { callSummaryText, CALL_KIND_VIDEO } from '@/composables/call/call-signal'
import type { ChatKind, ChatMessage } from '@/composables/chat/chat-message'
import { translate, type MessageKey } from '@/locale/locale'
import { parseDateTime } from '@/utils/date-format'
import { parseAiHint, type AiHintView } from './ai-hint'
import { toCardView, type CardView, type SignBrief } from './card-view'
import { timeDividerText } from './time-divider'
import type { PendingMessage } from './send-queue'

/** One row of the chat as it is drawn. */
export interface ChatRowView {
  id: number
  /** Stays the same when the backend's copy takes the place of a message. */
  key: string | number
  out: boolean
  /** Whose letter stands for a missing picture. */
  name: string
  avatar: string
  /** Above the row; "" for none. */
  timeDivider: string
  kind: ChatKind
  /** What it says, or what it is called. */
  text: string
  mediaUrl: string
  fileName: string
  /** Of the kit's icon font. */
  icon: string
  card?: CardView
  ai?: AiHintView
  isRecalled: boolean
  sendState: PendingMessage['state'] | ''
}

export interface ChatRowContext {
  /** Name and picture of the viewer and of the other one. */
  self: { name: string; avatar: string }
  peer: { name: string }
  /** The side that the viewer is on in the orders of the two. */
  orderRole: OrderRole
  /** How the contracts of orders stand now, by the order's id. */
  signBriefs: ReadonlyMap<number, SignBrief>
  sendStates: ReadonlyMap<number, PendingMessage['state']>
  /** The viewer only looks on: no replies are proposed. */
  readOnly?: boolean
}

/** What a row shows of a message besides its text. */
type Body = Pick<ChatRowView, 'kind' | 'text'> & Partial<Pick<ChatRowView, 'icon' | 'card'>>

/** How a file is shown that has no picture; "" for one that is called by its name. */
const MEDIA_TYPE_META: Partial<Record<ChatKind, { icon: string; labelKey: MessageKey }>> = {
  image: { icon: 'image', labelKey: 'commonMessageChat.mediaImage' },
  video: { icon: 'video-camera', labelKey: 'commonMessageChat.mediaVideo' },
  audio: { icon: 'mic', labelKey: 'commonMessageChat.mediaVoice' },
  file: { icon: 'file', labelKey: '' },
}

function bodyOf(message: ChatMessage, { orderRole, signBriefs }: ChatRowContext): Body {
  const { kind, text, call, card, isRecalled, mediaUrl, fileName } = message
  if (isRecalled) return { kind: 'text', text: translate('commonMessageChat.recalled') }
  if (call) {
    const icon = call.callType === CALL_KIND_VIDEO ? 'video-camera' : 'phone'
    return { kind: 'call', icon, text: callSummaryText(call) }
  }
  if (kind === 'card') {
    if (!card) return { kind: 'text', text }
    return { kind, text: card.title, card: toCardView(card, orderRole, signBriefs.get(card.refId)) }
  }
  const meta = MEDIA_TYPE_META[kind]
  if (!meta) return { kind, text }
  const name = translate(meta.labelKey) || fileName || translate('commonMessageChat.mediaFile')
  const isDrawn = (kind === 'image' || kind === 'video') && mediaUrl
  return { kind, text: name, icon: isDrawn ? '' : meta.icon }
}

function toRowView(
  message: ChatMessage,
  context: ChatRowContext,
  timeDivider: string,
): ChatRowView {
  const { self, peer, sendStates, readOnly } = context
  const { id, imMsgKey, out, senderName, avatar, isRecalled, mediaUrl, fileName } = message
  return {
    id,
    key: imMsgKey || id,
    out,
    name: out ? self.name : senderName || peer.name,
    avatar: avatar || (out ? self.avatar : ''),
    timeDivider,
    icon: '',
    mediaUrl: isRecalled ? '' : mediaUrl,
    fileName,
    ...bodyOf(message, context),
    ai: out ? undefined : parseAiHint(message.aiHint, !readOnly),
    isRecalled,
    sendState: sendStates.get(id) ?? '',
  }
}

/** Of the signals that both sides write at the end of a call, only the last one is its record. */
const isSameCall = (message: ChatMessage, next?: ChatMessage) =>
  message.call !== undefined &&
  message.call.roomId > 0 &&
  message.call.roomId === next?.call?.roomId

/** The messages that show, each with the time above it where a new talk begins. */
export function buildChatRowViews(
  messages: readonly ChatMessage[],
  context: ChatRowContext,
): ChatRowView[] {
  let previous = 0
  return messages
    .filter((message, index) => !message.hidden && !isSameCall(message, messages[index + 1]))
    .map((message) => {
      const timeDivider = timeDividerText(message.createdAt, previous)
      previous = parseDateTime(message.createdAt) || previous
      return toRowView(message, context, timeDivider)
    })
}

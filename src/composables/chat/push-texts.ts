import type { MessageType } from '@/api/conversations'
import { translate, type MessageKey } from '@/locale/locale'
import { isDealerAccount, sessionNickname } from '@/stores/session'
import { truncateText } from '@/utils/text'
import { callKindText } from '../call/call-signal'

// The notification that a message brings its reader, written by the sender's app.

const DESC_LENGTH = 30

const KIND_KEYS: Partial<Record<MessageType, MessageKey>> = {
  image: 'commonMessageChat.mediaImage',
  video: 'commonMessageChat.mediaVideo',
  card: 'commonMessageChat.cardVehicle',
  service_card: 'commonMessageChat.cardService',
  order_card: 'commonMessageChat.cardOrder',
  contract_card: 'commonMessageChat.cardContract',
}

export const pushTitleText = (): string => sessionNickname.value || translate('app.brandName')

/** @param extra a file's name, or the kind of a call */
export function pushDescOf(msgType: MessageType, text: string, extra = ''): string {
  if (msgType === 'text') return truncateText(text.trim(), DESC_LENGTH)
  if (msgType === 'call') return translate('commonMessageChat.pushCallDesc', [callKindText(extra)])
  const key = KIND_KEYS[msgType]
  return key ? translate(key) : extra || translate('commonMessageChat.mediaFile')
}

/** What a tap on the notification opens: the call, given its kind, else the chat. */
export function pushExtJson(conversationId: number, callKind = '', roomId = 0): string {
  const id = conversationId
  if (callKind) {
    const room = roomId > 0 ? { room: roomId } : {}
    return JSON.stringify({ v: 1, t: 'call_invite', id, kind: callKind, ...room })
  }
  const app = isDealerAccount.value ? 'dealer' : 'buyer'
  return JSON.stringify({ v: 1, t: 'new_message', id, cid: id, app })
}

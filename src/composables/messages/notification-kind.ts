import type { UnreadByCategory } from '@/api/notifications'
import type { MessageKey } from '@/locale/locale'

export const NOTIFY_TYPE_NEW_MESSAGE = 'new_message'
/** Somebody has answered in the forum; it refers to the post. */
export const NOTIFY_TYPE_POST_REPLY = 'post_reply'
/** Somebody has written about a car, which it refers to. */
export const NOTIFY_TYPE_NEW_COMMENT = 'new_comment'
/** Whoever was asked in a chat no longer answers; it refers to the car that they talked about. */
const NOTIFY_TYPE_UNANSWERED = 'sys_unanswered'

/** Chats are listed as conversations, not a second time as notifications. */
export const HIDDEN_NOTIFICATION_TYPES: readonly string[] = [NOTIFY_TYPE_NEW_MESSAGE]
const INTERACT_NOTIFICATION_TYPES: readonly string[] = [
  NOTIFY_TYPE_POST_REPLY,
  NOTIFY_TYPE_NEW_COMMENT,
]

export const isOrderNotification = (type: string): boolean => type.startsWith('order_')

/** The part of the message centre in which a notification stands. */
export function notificationCat(type: string): keyof UnreadByCategory {
  if (isOrderNotification(type)) return 'trade'
  return INTERACT_NOTIFICATION_TYPES.includes(type) ? 'interact' : 'sys'
}

/** What a notification refers to. */
export type BizKind = 'order' | 'post' | 'vehicle' | 'none'

export function notificationBizKind(type: string): BizKind {
  if (isOrderNotification(type)) return 'order'
  if (type === NOTIFY_TYPE_POST_REPLY) return 'post'
  return [NOTIFY_TYPE_NEW_COMMENT, NOTIFY_TYPE_UNANSWERED].includes(type) ? 'vehicle' : 'none'
}

/** Who tells the user. */
export function notificationKindLabelKey(type: string): MessageKey {
  if (isOrderNotification(type)) return 'enum.buyerMessage.kindOrder'
  if (type === NOTIFY_TYPE_POST_REPLY) return 'enum.buyerMessage.kindReply'
  if (type === NOTIFY_TYPE_NEW_COMMENT) return 'enum.buyerMessage.kindComment'
  return 'enum.buyerMessage.kindSys'
}

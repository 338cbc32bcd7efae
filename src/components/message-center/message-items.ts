import type { Conversation } from '@/api/conversations'
import type { Notification } from '@/api/notifications'
import type { MyVehicleComment } from '@/api/vehicle-comments'
import {
  HIDDEN_NOTIFICATION_TYPES,
  NOTIFY_TYPE_POST_REPLY,
  notificationCat,
} from '@/composables/messages/notification-kind'
import { parseDateTime } from '@/utils/date-format'

export const MSG_CAT_INQUIRY = 'inquiry'
export const MSG_CAT_INTERACT = 'interact'
export const MSG_CAT_TRADE = 'trade'
export const MSG_CAT_SYS = 'sys'
/** What the staff of a merchant talk about, for its main account to read. */
export const MSG_CAT_MEMBER = 'member'

export type MessageCat =
  | typeof MSG_CAT_INQUIRY
  | typeof MSG_CAT_INTERACT
  | typeof MSG_CAT_TRADE
  | typeof MSG_CAT_SYS
  | typeof MSG_CAT_MEMBER

export const MSG_ROW_KIND_CONV = 'conv'
export const MSG_ROW_KIND_COMMENT = 'comment'
export const MSG_ROW_KIND_NOTICE = 'notif'

/** One entry of the message centre, whatever it was made of. */
export interface MessageItem {
  readonly kind: typeof MSG_ROW_KIND_CONV | typeof MSG_ROW_KIND_COMMENT | typeof MSG_ROW_KIND_NOTICE
  readonly cat: MessageCat
  /** Of the conversation, of the user's comment, or of the newest notification. */
  readonly id: number
  readonly preview: string
  /** When the last of it came, as the backend says and in ms. */
  readonly timeRaw: string
  readonly ts: number
  readonly unreadCount: number
  /** Conversations: the other one, as the record has them. */
  readonly name: string
  readonly avatarUrl: string
  readonly isBlocked: boolean
  /** Conversations: who of the merchant leads it. */
  readonly dealerUserId: number
  /** A conversation that is somebody else's. */
  readonly readOnly: boolean
  /** Comments: who has answered last. */
  readonly replyName: string
  /** Answers to a comment, or notifications in the entry. */
  readonly replyCount: number
  /** Notifications: their type. */
  readonly type: string
  /** Joins the notifications about one post or one car; "" for those that stand alone. */
  readonly groupKey: string
  readonly groupIds: readonly number[]
  /** Those of them that were unread when they were loaded. */
  readonly unreadIds: readonly number[]
}

const BLANK = {
  unreadCount: 0,
  name: '',
  avatarUrl: '',
  isBlocked: false,
  dealerUserId: 0,
  readOnly: false,
  replyName: '',
  replyCount: 0,
  type: '',
  groupKey: '',
  groupIds: [],
  unreadIds: [],
} satisfies Partial<MessageItem>

const timeOf = (timeRaw: string) => ({ timeRaw, ts: parseDateTime(timeRaw) })

export function conversationToItem(
  conversation: Conversation,
  cat: typeof MSG_CAT_INQUIRY | typeof MSG_CAT_MEMBER = MSG_CAT_INQUIRY,
): MessageItem {
  const { id, dealerUserId, isBlocked } = conversation
  const readOnly = cat === MSG_CAT_MEMBER
  return {
    ...BLANK,
    kind: MSG_ROW_KIND_CONV,
    cat,
    id,
    dealerUserId,
    isBlocked,
    readOnly,
    name: conversation.otherUserName,
    avatarUrl: conversation.otherUserAvatar,
    preview: conversation.lastMessage,
    ...timeOf(conversation.lastMessageAt),
    unreadCount: readOnly ? 0 : conversation.unreadCount,
  }
}

/** A comment of the user with its latest answer, or as it stands while there is none. */
export function commentToItem(comment: MyVehicleComment): MessageItem {
  const reply = comment.replies.at(-1)
  return {
    ...BLANK,
    kind: MSG_ROW_KIND_COMMENT,
    cat: MSG_CAT_INTERACT,
    id: comment.id,
    replyName: reply?.userName ?? '',
    replyCount: comment.replyCount,
    preview: (reply ?? comment).content,
    ...timeOf((reply ?? comment).createdAt),
  }
}

function notificationGroupKey({ type, refId }: Notification): string {
  if (notificationCat(type) !== MSG_CAT_INTERACT || refId <= 0) return ''
  return `${type === NOTIFY_TYPE_POST_REPLY ? 'post' : 'vehicle'}:${refId}`
}

function notificationToItem(notification: Notification): MessageItem {
  const { id, type, title, content, isRead, createdAt } = notification
  const cat = notificationCat(type)
  const unreadIds = isRead ? [] : [id]
  return {
    ...BLANK,
    kind: MSG_ROW_KIND_NOTICE,
    cat,
    id,
    type,
    preview: cat === MSG_CAT_INTERACT ? content || title : title || content,
    ...timeOf(createdAt),
    unreadCount: unreadIds.length,
    replyCount: 1,
    groupKey: notificationGroupKey(notification),
    groupIds: [id],
    unreadIds,
  }
}

export const notificationsToItems = (list: readonly Notification[]): MessageItem[] =>
  mergeItems(
    [],
    list.filter(({ type }) => !HIDDEN_NOTIFICATION_TYPES.includes(type)).map(notificationToItem),
  )

/** Names an entry, also when newer notifications have joined it. */
export const messageItemKey = ({ kind, id, groupKey }: MessageItem): string =>
  groupKey ? `g-${groupKey}` : `${kind}-${id}`

/** Joins notifications about the same subject. The newest one speaks for all; one that both hold is as the group has it. */
function mergeIntoGroup(group: MessageItem, item: MessageItem): MessageItem {
  const { id, ts, timeRaw, preview } = item.ts > group.ts ? item : group
  const groupIds = [...new Set([...group.groupIds, ...item.groupIds])]
  const added = item.unreadIds.filter((unreadId) => !group.groupIds.includes(unreadId))
  const unreadIds = [...group.unreadIds, ...added]
  const [replyCount, unreadCount] = [groupIds.length, unreadIds.length]
  return { ...group, id, ts, timeRaw, preview, groupIds, unreadIds, replyCount, unreadCount }
}

/** Adds entries to a list. One that is there already stays as it was loaded; groups grow. */
export function mergeItems(
  existing: readonly MessageItem[],
  incoming: readonly MessageItem[],
): MessageItem[] {
  const byKey = new Map(existing.map((item) => [messageItemKey(item), item]))
  for (const item of incoming) {
    const key = messageItemKey(item)
    const known = byKey.get(key)
    if (!known) byKey.set(key, item)
    else if (item.groupKey) byKey.set(key, mergeIntoGroup(known, item))
  }
  return [...byKey.values()]
}

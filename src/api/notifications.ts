import { endpoint } from './endpoints'
import { type PageQuery, PageResult } from './paging'

export const Notification = {
  id: 0,
  /**
   * "order_…" tells of an order, "post_reply" of a post, "new_comment" of a vehicle; "new_message"
   * stands for a chat message and every other type for a notice of the system.
   */
  type: '',
  title: '',
  content: '',
  /** The order, post or vehicle, 0 when none. */
  refId: 0,
  /** 0 when unread. */
  isRead: 0,
  createdAt: '',
}
export type Notification = typeof Notification

/** Notifications by what they are about: orders, answers of other users, the system. */
export const UnreadByCategory = {
  trade: 0,
  interact: 0,
  sys: 0,
}
export type UnreadByCategory = typeof UnreadByCategory

export interface NotificationQuery extends PageQuery {
  cat?: keyof UnreadByCategory
}

export const NotificationPage = {
  ...PageResult(Notification),
  unreadCount: 0,
}
export type NotificationPage = typeof NotificationPage

export interface NotificationEndpoints {
  'GET /user/notifications': { query: NotificationQuery; reply: NotificationPage }
  'GET /user/notifications/unread-by-cat': { reply: UnreadByCategory }
  'PUT /user/notifications/:id/read': { reply: void }
  /** Marks the user's conversations read as well. */
  'PUT /user/notifications/read-all': { body: Record<string, never> }
}

export const fetchNotifications = endpoint('GET /user/notifications', NotificationPage)
export const fetchUnreadByCategory = endpoint(
  'GET /user/notifications/unread-by-cat',
  UnreadByCategory,
)
export const markNotificationRead = endpoint('PUT /user/notifications/:id/read')
export const markAllNotificationsRead = () => endpoint('PUT /user/notifications/read-all')({})

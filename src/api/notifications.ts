import { endpoint } from './endpoints'
import type { PageQuery, PageResult } from './paging'

export interface Notification {
  id: number
  /**
   * "order_…" tells of an order, "post_reply" of a post, "new_comment" of a vehicle; "new_message"
   * stands for a chat message and every other type for a notice of the system.
   */
  type: string
  title: string
  content: string
  /** The order, post or vehicle, 0 when none. */
  refId: number
  /** 0 when unread. */
  isRead: number
  createdAt: string
}

/** Notifications by what they are about: orders, answers of other users, the system. */
export interface UnreadByCategory {
  trade: number
  interact: number
  sys: number
}

export interface NotificationQuery extends PageQuery {
  cat?: keyof UnreadByCategory
}

export interface NotificationPage extends PageResult<Notification> {
  unreadCount: number
}

export interface NotificationEndpoints {
  'GET /user/notifications': { query: NotificationQuery; reply: NotificationPage }
  'GET /user/notifications/unread-by-cat': { reply: UnreadByCategory }
  'PUT /user/notifications/:id/read': { reply: void }
  /** Marks the user's conversations read as well. */
  'PUT /user/notifications/read-all': { body: Record<string, never> }
}

export const fetchNotifications = endpoint('GET /user/notifications')
export const fetchUnreadByCategory = endpoint('GET /user/notifications/unread-by-cat')
export const markNotificationRead = endpoint('PUT /user/notifications/:id/read')
export const markAllNotificationsRead = () => endpoint('PUT /user/notifications/read-all')({})

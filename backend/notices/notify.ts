import type { PushPayload } from '../push/deliver'
import { pushTo } from '../push/deliver'
import type { Backend } from '../core/backend'
import { DAY, timeFromNow } from '../core/clock'
import { sendEvent } from '../core/realtime'
import { texts, type Texts } from '../core/texts'

export const noticesSchema = `
  create table notices (
    id integer primary key autoincrement,
    userId integer,
    type text,
    title text,
    content text,
    refId integer,
    -- The comment that it tells of: those on posts and those on cars have numbers of their own.
    commentId integer,
    isRead integer default 0,
    createdAt text
  );
  create index notices_user on notices (userId, createdAt);
  create index notices_comment on notices (commentId);
`

/** "order_" and a word for steps of an order; a type that the app does not know is a notice of the system. */
export type NoticeType = `order_${string}` | 'post_reply' | 'new_comment' | `sys_${string}`

export interface Notice {
  type: NoticeType
  title: Texts
  content: Texts
  /** The order, post or vehicle; 0 when there is none. */
  refId: number
  /** The comment that it tells of, with which it goes. */
  commentId?: number
}

/** A title that names what it is about: of nine notices in a row, each reads as its own. */
export const about = (what: Texts, subject: Texts): Texts =>
  texts(`${what.zh}：${subject.zh}`, `${what.en}: ${subject.en}`, `${what.ru}: ${subject.ru}`)

/** What is older than this has been read, where somebody finds a past of their own. */
const UNREAD_DAYS = 3

/** Puts what a user was told back then into a new state; nobody hears of it now. */
export const addPastNotice = (
  backend: Backend,
  userId: number,
  notice: Notice,
  createdAt: string,
): void =>
  void backend.db.insert('notices', {
    ...notice,
    userId,
    createdAt,
    isRead: createdAt < timeFromNow(backend, -UNREAD_DAYS * DAY),
  })

/**
 * Tells a user of something: in the message centre, by event to the open apps, and as a push notification.
 *
 * @param side where the two have pages of their own: merchants also buy
 */
export function notify(
  backend: Backend,
  userId: number,
  notice: Notice,
  side?: PushPayload['app'],
): void {
  const id = backend.db.insert('notices', { ...notice, userId, createdAt: timeFromNow(backend) })
  sendEvent(backend, userId, 'notification', null)
  const payload: PushPayload = { v: 1, t: notice.type, id: notice.refId, nid: id, app: side }
  pushTo(backend, userId, { title: notice.title, body: notice.content, payload })
}

/*
 * Serves the message centre: pages of notices, unread counts, and marking one or all as read. A
 * notice is stored with its type only, and its category is worked out in SQL whenever it is listed
 * or counted. Every query is bound to the signed-in user, so an id of somebody else's notice
 * matches nothing. The Domain object at the end also lets other code count a user's unread notices
 * and delete them.
 */
import type {
  Notification,
  NotificationPage,
  NotificationQuery,
  UnreadByCategory,
} from '../../src/api/notifications'
import type { Backend, Domain } from '../core/backend'
import { selectPage } from '../core/paging'
import { oneOf, filter, paging } from '../core/readers'
import { tellOwnWindows } from '../core/realtime'
import { route, type Call } from '../core/route'
import { signedIn, type User } from '../core/who'
import { noticesSchema } from './notify'
import { samplePlatformNotices } from './sample'

/**
 * An underscore in LIKE stands for any character, hence the escape; the backslashes are doubled
 * for the template string. Types not named here fall to 'sys'.
 */
const CATEGORY = `case
  when type like 'order\\_%' escape '\\' then 'trade'
  when type in ('post_reply', 'new_comment') then 'interact'
  else 'sys' end`

function unreadByCategory({ db, user }: Call<User>): UnreadByCategory {
  const rows = db.all<{ category: keyof UnreadByCategory; count: number }>(
    `select ${CATEGORY} as category, count(*) as count from notices
     where userId = :userId and not isRead group by 1`,
    { userId: user.id },
  )
  // Grouping gives no row for a category without unread notices, so the zeros below fill the gaps.
  const counts = Object.fromEntries(rows.map(({ category, count }) => [category, count]))
  return { trade: 0, interact: 0, sys: 0, ...counts }
}

const countUnread = ({ db }: Backend, userId: number): number =>
  db.one<{ count: number }>(
    'select count(*) as count from notices where userId = :userId and not isRead',
    { userId },
  )!.count

function listNotices(call: Call<User>, query: NotificationQuery): NotificationPage {
  const { lang, user } = call
  // Without a cat every notice passes, with 'trade' only those that CATEGORY puts there. The id
  // settles the order of notices of the same time, so that none moves between pages.
  const page = selectPage<Notification>(
    call,
    `select id, type, title ->> :lang as title, content ->> :lang as content, refId, isRead, createdAt
     from notices where userId = :userId and :cat in ('', ${CATEGORY}) order by createdAt desc, id desc`,
    { lang, userId: user.id, cat: query.cat ?? '' },
    query,
  )
  // Counts across all categories, even when the page shows one.
  return { ...page, unreadCount: countUnread(call, user.id) }
}

/** What users are told in the message centre. `notify` is how every other domain tells it. */
export const notices: Domain = {
  schema: noticesSchema,
  sample: samplePlatformNotices,
  forgetUser: ({ db }, userId) =>
    void db.run('delete from notices where userId = :userId', { userId }),
  unreadMessages: countUnread,
  routes: [
    route(
      'GET /user/notifications',
      signedIn,
      { ...paging, cat: filter(oneOf('trade', 'interact', 'sys')) },
      (call) => listNotices(call, call.query),
    ),
    route('GET /user/notifications/unread-by-cat', signedIn, unreadByCategory),
    route('PUT /user/notifications/:id/read', signedIn, (call) => {
      const { db, params, user } = call
      // A second call, or one for another user's notice, changes no row, and then no window is
      // told.
      const { changes } = db.run(
        'update notices set isRead = 1 where id = :id and userId = :userId and not isRead',
        { id: params.id, userId: user.id },
      )
      if (changes) tellOwnWindows(call, user.id)
    }),
    route('PUT /user/notifications/read-all', signedIn, (call) => {
      const { db, domains, user } = call
      // Has to come before the updates, after which nothing would count as unread any more.
      if (domains.some((domain) => domain.unreadMessages?.(call, user.id)))
        tellOwnWindows(call, user.id)
      db.run('update notices set isRead = 1 where userId = :userId', { userId: user.id })
      domains.forEach((domain) => domain.readMessages?.(call, user.id))
    }),
  ],
}

/*
 * Fills the comments with sample threads and gives their readers the notices that such comments
 * cause. For each seed it finds the seller, stores the question, and then stores the replies under
 * the question's id. Every comment and its notices share one time in the past. Users, vehicles and
 * the members of their dealers must be in the database before, because a failed lookup throws.
 */
import type { Backend } from '../core/backend'
import { dealerMembers } from '../accounts/users'
import { DAY, HOUR, timeFromNow } from '../core/clock'
import { addPastNotice } from '../notices/notify'
import { noticesOf } from './comments'

/**
 * `by` and the names in `replies` are emails, by which the users are looked up. `daysAgo` may be a
 * fraction: 1.5 is 36 hours.
 */
interface CommentSeed {
  vehicleId: number
  by: string
  text: string
  daysAgo: number
  /** What was said below it, an hour or two apart; without a name by the seller. */
  replies?: [text: string, by?: string][]
}

/**
 * Threads are one level deep: an answer to a reply still hangs on the question, and an @ in its
 * text tells who is meant. `daysAgo` must leave room for the replies. Six of them end 2 + 5 * 1.5
 * = 9.5 hours after the question, which fits well into 2 days.
 */
const COMMENTS: CommentSeed[] = [
  {
    vehicleId: 1001,
    by: 'alexey@example.com',
    daysAgo: 6,
    text: 'Есть ли отчёт по батарее?',
    replies: [['Да, ёмкость 97 %. Отчёт пришлём в чат.']],
  },
  {
    vehicleId: 1001,
    by: 'omar@example.com',
    daysAgo: 4,
    text: 'Can the display be set to English?',
    replies: [['Yes, we do it before shipping, free of charge.']],
  },
  { vehicleId: 1001, by: 'liwei@example.com', daysAgo: 1, text: '可以发车底照片吗？' },
  {
    vehicleId: 1002,
    by: 'timur@example.com',
    daysAgo: 5,
    text: 'Is the 86 kWh battery still under warranty?',
    replies: [['It is, until 2030 or 200 000 km.']],
  },
  {
    vehicleId: 1003,
    by: 'marina@example.com',
    daysAgo: 3,
    text: 'Сколько идёт доставка до Владивостока?',
    replies: [['Обычно 12–16 дней от оплаты.']],
  },
  {
    vehicleId: 1005,
    by: 'alexey@example.com',
    daysAgo: 2,
    text: 'Подогрев сидений есть спереди и сзади?',
    replies: [
      ['Спереди — да, сзади на этой комплектации только обогрев спинки.'],
      ['У меня такая же, зимой сзади не мёрзнут.', 'marina@example.com'],
      ['@Марина Ким А руль с подогревом?', 'alexey@example.com'],
      ['Да, включается вместе с передними сиденьями.', 'marina@example.com'],
      ['Is the heating strong enough for -20?', 'timur@example.com'],
      ['@Timur Akhmetov Судя по отзывам, да. Спрошу у дилера видео.', 'alexey@example.com'],
    ],
  },
  {
    vehicleId: 1008,
    by: 'omar@example.com',
    daysAgo: 8,
    text: 'Any rust on the frame? It was sold near the sea.',
    replies: [['No rust. We can show the underside on a video call.']],
  },
  {
    vehicleId: 1017,
    by: 'timur@example.com',
    daysAgo: 1.5,
    text: 'Can a tow bar be fitted, and does it go into the papers?',
    replies: [
      ['Yes to both. We fit it before shipping, and it is listed in the licence.'],
      ['Mine has one, no questions at the customs.', 'omar@example.com'],
    ],
  },
  { vehicleId: 1011, by: 'timur@example.com', daysAgo: 7, text: 'Does it have the diff lock?' },
]

export function sampleComments(backend: Backend): void {
  const { db } = backend
  const userOf = (email: string) =>
    db.one<{ id: number }>('select id from users where email = :email', { email })!.id

  for (const { vehicleId, by, text, daysAgo, replies = [] } of COMMENTS) {
    const { dealerId } = db.one<{ dealerId: number }>(
      'select dealerId from vehicles where id = :vehicleId',
      { vehicleId },
    )!
    // The dealer's first member speaks for the shop, both as the author of unnamed replies and as
    // the seller in the notices.
    const sellerId = dealerMembers(backend, dealerId)[0]!.id

    const add = (userId: number, content: string, hoursLater: number, parentId = 0) => {
      // A question from 6 days ago with a reply 2 hours later puts that reply at -144 + 2 = -142
      // hours from now.
      const createdAt = timeFromNow(backend, -daysAgo * DAY + hoursLater * HOUR)
      // A parentId of 0 marks a question, which answers nobody. For a reply this is the author of
      // the question, even where the text turns to somebody else.
      const answeredUserId = parentId ? userOf(by) : undefined
      const id = db.insert('comments', { vehicleId, userId, parentId, content, createdAt })
      const written = { id, vehicleId, sellerId, answeredUserId, userId, content }
      // Notices take the time of the comment, not the time at which the sample is made.
      for (const [reader, notice] of noticesOf(backend, written))
        addPastNotice(backend, reader, notice, createdAt)
      return id
    }
    const id = add(userOf(by), text, 0)
    // Needs the question's id, so the question has to be stored first. Replies follow it after 2,
    // 3.5, 5 hours and so on.
    replies.forEach(([reply, author], index) =>
      add(author ? userOf(author) : sellerId, reply, 2 + index * 1.5, id),
    )
  }
}

import type { ReplyAggregate } from '../../src/api/dealers'
import type { MemberReplySpeed } from '../../src/api/sub-accounts'
import type { Backend } from '../core/backend'
import { DAY, timeFromNow } from '../core/clock'
import type { Database } from '../core/database'
import type { ConversationRow } from './schema'

/** Seconds from the buyer's first question since the dealer last wrote; undefined when no question is open. */
export function waitedForAnswer(
  db: Database,
  { id, buyerUserId, dealerUserId }: ConversationRow,
  now: string,
): number | undefined {
  const asked = db.one<{ at: string | null }>(
    `select min(createdAt) as at from messages
     where conversationId = :id and senderUserId = :buyerUserId and isShown
       and id > (select coalesce(max(id), 0) from messages
         where conversationId = :id and senderUserId = :dealerUserId and isShown)`,
    { id, buyerUserId, dealerUserId },
  )!
  return asked.at ? (Date.parse(now) - Date.parse(asked.at)) / 1000 : undefined
}

const DAYS = 7
const ENOUGH_ANSWERS = 3

/** How fast these people have answered over the last days. */
export function replySpeed(backend: Backend, userIds: number[], days = DAYS): ReplyAggregate {
  const { seconds, sampleCount } = backend.db.one<{ seconds: number | null; sampleCount: number }>(
    `select round(avg(replySeconds)) as seconds, count(*) as sampleCount from messages
     where replySeconds is not null and createdAt > :since
       and senderUserId in (select value from json_each(:userIds))`,
    { userIds, since: timeFromNow(backend, -days * DAY) },
  )!
  return { seconds, sampleCount, dataSufficient: sampleCount >= ENOUGH_ANSWERS }
}

export function memberReplySpeed(backend: Backend, userId: number): MemberReplySpeed {
  const { seconds, sampleCount, dataSufficient } = replySpeed(backend, [userId])
  return {
    replyAvgSeconds: seconds,
    replySampleCount: sampleCount,
    replyDataSufficient: dataSufficient,
  }
}

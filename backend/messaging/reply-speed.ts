import type { ReplyAggregate } from '../../src/api/dealers'
import type { MemberReplySpeed } from '../../src/api/sub-accounts'
import type { Backend } from '../core/backend'
import { DAY, HOUR, MINUTE, timeFromNow } from '../core/clock'
import type { Call } from '../core/route'
import type { ConversationRow } from './schema'

/** Who writes again after so long asks anew: what stood last was most likely a "thank you". */
const SECONDS_TO_ANOTHER_QUESTION = 6 * HOUR
/** Simulated people answer within seconds: who has waited longer has waited for the backend to be started. */
const LONGEST_SIMULATED_WAIT = 10 * MINUTE

/**
 * Seconds that the buyer has waited for what the dealer writes now, from the first message since the dealer last wrote;
 * undefined when no question is open. To ring is to answer, though nobody reads the signal; a buyer who declines that
 * call or hangs up after it asks nothing, but one who rang in vain does.
 */
export function waitedForAnswer(
  { db, isSimulated }: Pick<Call, 'db' | 'isSimulated'>,
  { id, buyerUserId, dealerUserId }: ConversationRow,
  now: string,
): number | undefined {
  const asked = db.one<{ at: string | null }>(
    `select max(createdAt) as at from (
       select createdAt, lag(createdAt) over (order by id) as before from messages
       where conversationId = :id and senderUserId = :buyerUserId and isShown
         and iif(msgType = 'call', content ->> 'action' = 'hangup' and content ->> 'duration' = 0, 1)
         and id > (select coalesce(max(id), 0) from messages
           where conversationId = :id and senderUserId = :dealerUserId and (isShown or replySeconds is not null)))
     where before is null or unixepoch(createdAt) - unixepoch(before) > :pause`,
    { id, buyerUserId, dealerUserId, pause: SECONDS_TO_ANOTHER_QUESTION },
  )!
  if (!asked.at) return undefined
  const waited = (Date.parse(now) - Date.parse(asked.at)) / 1000
  return isSimulated && waited > LONGEST_SIMULATED_WAIT ? undefined : waited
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

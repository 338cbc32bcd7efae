import type { Backend } from '../core/backend'
import { DAY, timeFromNow } from '../core/clock'
import { texts } from '../core/texts'
import { notify } from '../notices/notify'
import type { ConversationRow } from './schema'
import { noLongerAnswers } from './unreachable'

/** Whoever has waited longer has asked elsewhere by now. */
const DAYS_OF_WAITING = 7

const TITLE = texts(
  '您的消息还没有得到回复',
  'Your message has not been answered',
  'На ваше сообщение ещё не ответили',
)

/** Tells the buyers who wait for an answer of somebody who leaves a shop: they would hear nothing until they write again. */
export function tellWaitingBuyers(backend: Backend, memberId: number): void {
  const waiting = backend.db.all<Pick<ConversationRow, 'buyerUserId' | 'vehicleId'>>(
    `select buyerUserId, vehicleId from conversations join messages as last on last.id =
       (select max(id) from messages
        where conversationId = conversations.id and msgType <> 'call' and recalledAt = '')
     where dealerUserId = :memberId and senderUserId = buyerUserId and last.createdAt > :since`,
    { memberId, since: timeFromNow(backend, -DAYS_OF_WAITING * DAY) },
  )
  if (!waiting.length) return
  const content = noLongerAnswers(backend, memberId)
  // From the car's page they reach somebody who answers.
  for (const { buyerUserId, vehicleId } of waiting)
    notify(backend, buyerUserId, {
      type: 'sys_unanswered',
      title: TITLE,
      content,
      refId: vehicleId,
    })
}

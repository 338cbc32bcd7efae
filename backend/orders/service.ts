import type { Backend } from '../core/backend'
import { DAY, MINUTE, timeFromNow } from '../core/clock'
import { plan, planInRealTime, type LaterEvent } from '../core/later'
import { fill } from '../core/texts'
import { cardTitle } from '../messaging/cards'
import * as lines from '../messaging/lines'
import type { MessageRow } from '../messaging/schema'
import { awaitBuyer } from './delivery'
import { moveOrder, type Order } from './order'
import { dealersTurn } from './players'
import { writeToBuyer } from './seller-writes'

// What simulated shops do about a service that is paid. Real ones do it, and tell their buyers, themselves.

const SECONDS_TO_ASK = 30
const SECONDS_TO_SERVE = 2 * MINUTE
const LONGEST_QUOTE = 200
/** What comes later says nothing more of the car. */
const MOST_ANSWERS = 20

const questionAbout = ({ orderNo }: Order): string => fill(lines.WHICH_CAR, orderNo).zh

/** What the buyer has written since the shop first asked for the car; undefined while that is nothing. */
function answerOf({ db }: Backend, order: Order): string | undefined {
  const answers = db.all<MessageRow>(
    // Joined in another order, SQLite would look for the question once for each message.
    `select answer.* from conversations
       cross join messages as question on question.id = (
         select min(id) from messages where conversationId = conversations.id and content = :question)
       cross join messages as answer on answer.conversationId = conversations.id and answer.id > question.id
     where buyerUserId = :buyerId and answer.senderUserId = :buyerId and answer.msgType <> 'call'
       and answer.recalledAt = ''
     order by answer.id limit :most`,
    { question: questionAbout(order), buyerId: order.buyerId, most: MOST_ANSWERS },
  )
  if (!answers.length) return undefined
  return answers
    .map(({ msgType, content }) =>
      msgType === 'text' ? content : cardTitle(msgType, content, 'zh'),
    )
    .join(' ')
}

export const shopAsksForCar: LaterEvent<{ orderId: number }> = {
  name: 'shop asks for the car of a service',
  run(backend, { orderId }) {
    const turn = dealersTurn(backend, orderId, 'PAID', shopAsksForCar)
    // Before a complaint, the buyer may have named it already.
    if (turn && answerOf(backend, turn.order) === undefined)
      writeToBuyer(backend, turn.order, fill(lines.WHICH_CAR, turn.order.orderNo))
  },
}

export const serviceIsDone: LaterEvent<{ orderId: number }> = {
  name: 'service is done',
  run(backend, { orderId }) {
    const turn = dealersTurn(backend, orderId, 'PAID', serviceIsDone)
    if (!turn) return
    const { order } = turn
    const { orderNo, lastProgressAt, remark } = order
    const answer = remark.trim() || answerOf(backend, order)
    if (answer === undefined && lastProgressAt > timeFromNow(backend, -DAY))
      return planInRealTime(backend, serviceIsDone, { orderId }, MINUTE)
    const car = (answer ?? '').replace(/\s+/g, ' ').trim().slice(0, LONGEST_QUOTE)
    const news = car
      ? fill(lines.SERVICE_DONE, `${orderNo} · ${car}`)
      : fill(lines.SERVICE_DONE_FOR_NO_CAR, orderNo)
    writeToBuyer(backend, order, news)
    moveOrder(backend, order, 'DELIVERED')
    awaitBuyer(backend, orderId)
  },
}

/** A shop that is simulated gets to work, and asks before that what the order does not say. */
export function planService(backend: Backend, { id: orderId, remark }: Order): void {
  if (!remark.trim()) plan(backend, shopAsksForCar, { orderId }, SECONDS_TO_ASK)
  plan(backend, serviceIsDone, { orderId }, SECONDS_TO_SERVE)
}

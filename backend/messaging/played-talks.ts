/*
 * Makes simulated people react to chat messages and sends simulated buyers to dealers who are
 * there. hearMessage finds the side that has got a message, then hands a call signal to hearSignal
 * or plans dealerAnswers or buyerReplies some seconds ahead. These events carry only a message id
 * and look up the talk again when they run, since it may have moved on by then. buyerWrites opens
 * new talks: greetDealer plans the first, and the last line of a buyer's talk plans the next.
 * Progress is read from the messages table and not kept in memory.
 */
import { isExtra } from '../accounts/played'
import { findUser } from '../accounts/users'
import type { Backend } from '../core/backend'
import { callAs } from '../accounts/call-as'
import { DAY, HOUR, MINUTE, timeFromNow } from '../core/clock'
import { plan, type LaterEvent } from '../core/later'
import { isAnyoneThere } from '../core/realtime'
import { spread } from '../core/lists'
import type { Texts } from '../core/texts'
import { readCallSignal } from './call-signals'
import { otherOf } from './conversations'
import { topicOf } from './hints'
import * as lines from './lines'
import { hearSignal, isSimulated, rings } from './played-calls'
import type { ConversationRow, MessageRow } from './schema'
import { sendAs } from './send-as'

// Simulated dealers answer whoever writes to them, and simulated buyers write to dealers who are there.

const SECONDS_TO_ANSWER = 6
const SECONDS_TO_REPLY = 15
const SECONDS_TO_RING = 5
const SECONDS_TO_ARRIVE = 25
const SECONDS_TO_NEXT_BUYER = 10 * MINUTE

interface OpenMessage {
  message: MessageRow
  conversation: ConversationRow
}

/** A message with its conversation, unless something was said since. */
function openMessage({ db }: Backend, id: number): OpenMessage | undefined {
  // Of several messages sent in a row, only the last gets an answer. When 10 and 11 arrive within
  // the delay, the event for 10 finds 11 and drops out, and the event for 11 goes on. Later rows
  // that are not shown do not count.
  const message = db.one<MessageRow>(
    `select * from messages where id = :id and recalledAt = '' and not exists (select 1 from messages as later
       where later.conversationId = messages.conversationId and later.id > :id and later.isShown)`,
    { id },
  )
  if (!message) return undefined
  const conversation = db.one<ConversationRow>('select * from conversations where id = :id', {
    id: message.conversationId,
  })!
  return { message, conversation }
}

/** Lets a dealer send two pictures of the car that the talk is about; false when it is about none. */
function sendPhotos(backend: Backend, { id, dealerUserId, vehicleId }: ConversationRow): boolean {
  const car = backend.db.one<{ images: string }>(
    'select images from vehicles where id = :vehicleId',
    {
      vehicleId,
    },
  )
  // Skips the first picture and takes the second and third. Five pictures give two, two give one;
  // a single picture or no car gives none, so the result is false and the caller must not claim to
  // have sent any.
  const images = (JSON.parse(car?.images ?? '[]') as { url: string }[]).slice(1, 3)
  for (const { url } of images)
    sendAs(backend, dealerUserId, id, { msgType: 'image', fileUrl: url, fileName: 'photo.jpg' })
  return images.length > 0
}

/** These promise that the buyer can have the car. */
const OF_FREE_CAR = [lines.GREETING, lines.STILL_THERE.answer, lines.HOLD_IT.answer]

function answerOf(
  { db }: Backend,
  { message: { msgType, content }, conversation: { vehicleId, buyerUserId } }: OpenMessage,
  isFirst: boolean,
): Texts {
  // A card is not a question, so its content never reaches the search for a topic.
  if (msgType === 'order_card' || msgType === 'contract_card') return lines.ORDER_SEEN
  const answer = topicOf(content)?.answer ?? (isFirst ? lines.GREETING : lines.WILL_ASK)
  // Compares by identity: the answer must be the very object from lines, not a copy with the same
  // words. Other answers promise nothing and need no look at the car.
  if (!OF_FREE_CAR.includes(answer)) return answer
  // A car locked by this same buyer still counts as free for them. With status 1 and lockedBy 7,
  // buyer 7 gets 1 and buyer 9 gets 0.
  const car = db.one<{ isFree: number }>(
    'select status = 1 and lockedBy in (0, :buyerUserId) as isFree from vehicles where id = :vehicleId',
    { vehicleId, buyerUserId },
  )
  // Without a car there is nothing to promise, so even a recognised question about its being free
  // falls back to WILL_ASK, or to the shop's greeting at first contact.
  if (!car) return isFirst ? lines.GREETING_OF_SHOP : lines.WILL_ASK
  return car.isFree ? answer : lines.NOT_FREE
}

/** Dealers write Chinese; the assistant translates it for the buyer. */
export const dealerAnswers: LaterEvent<{ messageId: number }> = {
  name: 'dealer answers a message',
  run(backend, { messageId }) {
    const open = openMessage(backend, messageId)
    // Checked again although hearMessage did so: the dealer may have stopped being simulated
    // during the delay.
    if (!open || !isSimulated(backend, open.conversation, open.conversation.dealerUserId)) return
    const { message, conversation } = open
    const { id, dealerUserId } = conversation
    // Has to run before anything is sent below, or the dealer's own new message would rule out the
    // greeting. Rows of any type count, so a dealer who has only rung gets no greeting either.
    const hasWritten = backend.db.one(
      'select 1 from messages where conversationId = :id and senderUserId = :dealerUserId',
      { id, dealerUserId },
    )
    let answer = answerOf(backend, open, !hasWritten)
    // The pictures go out here, before the text that speaks of them. If there are none, the
    // proposal takes the place of the answer.
    if (answer === lines.PHOTOS.answer && !sendPhotos(backend, conversation))
      answer = lines.PHOTOS.proposal
    sendAs(backend, dealerUserId, id, { content: answer.zh })
    if (answer === lines.CALL_ME.answer) {
      // "Video call, please" gives a video call; a text without the word in one of the three
      // languages gives an audio call.
      const callType = /видео|video|视频/i.test(message.content) ? 'video' : 'audio'
      plan(backend, rings, { userId: dealerUserId, conversationId: id, callType }, SECONDS_TO_RING)
    }
  },
}

/** How many of the lines a buyer has said within a day, besides what opened the talk. */
const linesSaid = (
  backend: Backend,
  talk: string[],
  { id, buyerUserId }: ConversationRow,
): number =>
  backend.db
    .all<{ content: string }>(
      `select content from messages where conversationId = :id and senderUserId = :buyerUserId
         and msgType = 'text' and createdAt > :since`,
      { id, buyerUserId, since: timeFromNow(backend, -DAY) },
    )
    .filter(({ content }) => talk.includes(content)).length

export const buyerReplies: LaterEvent<{ messageId: number }> = {
  name: 'buyer replies to a dealer',
  run(backend, { messageId }) {
    const open = openMessage(backend, messageId)
    if (!open) return
    const { id, buyerUserId, dealerUserId } = open.conversation
    const { lang } = findUser(backend, buyerUserId)!
    const talk = lines.BUYERS_TALK.map((line) => line[lang])
    // The count doubles as the index of the next line: after two lines said, talk[2] follows. It
    // is taken before sending, so the new line is not in it. Lines older than a day drop out, and
    // the talk can then start over.
    const said = linesSaid(backend, talk, open.conversation)
    const line = talk[said]
    // Once the whole talk has been said, the index is past its end and the buyer falls silent.
    if (!line) return
    sendAs(backend, buyerUserId, id, { content: line })
    if (said === lines.BUYER_RINGS_AFTER)
      plan(
        backend,
        rings,
        { userId: buyerUserId, conversationId: id, callType: 'video' },
        SECONDS_TO_RING,
      )
    // True only for the last line: in a talk of five, when four were said before. This keeps
    // buyers coming one after another.
    if (said === lines.BUYERS_TALK.length - 1)
      plan(backend, buyerWrites, { dealerUserId }, SECONDS_TO_NEXT_BUYER)
  },
}

/** A simulated buyer who has not written to this member of a dealer lately. */
function nextBuyer(backend: Backend, dealerUserId: number) {
  const buyers = backend.db
    .all<{ id: number }>(
      `select users.id from users
       where isSample and not exists (
         select 1 from conversations join messages on conversationId = conversations.id
         where buyerUserId = users.id and dealerUserId = :dealerUserId and senderUserId = users.id
           and messages.createdAt > :since)`,
      { dealerUserId, since: timeFromNow(backend, -DAY) },
    )
    .filter(({ id }) => isExtra(backend, id))
  // An empty list gives undefined, when each simulated buyer has written to this dealer within the
  // day.
  return buyers[spread(backend.clock.now(), buyers.length)]
}

/** Somebody of the simulated buyers has just written, and this dealer has not read it. */
const isSomebodyWaiting = (backend: Backend, dealerUserId: number): boolean =>
  backend.db.one(
    `select 1 from conversations join messages on messages.id =
       (select max(id) from messages where conversationId = conversations.id and isShown)
     join users on users.id = senderUserId
     where dealerUserId = :dealerUserId and senderUserId = buyerUserId and isSample and not isRead
       and messages.createdAt > :since`,
    { dealerUserId, since: timeFromNow(backend, -HOUR) },
  ) !== undefined

/** A buyer asks about one of a shop's cars, while its people are there to answer. */
export const buyerWrites: LaterEvent<{ dealerUserId: number }> = {
  name: 'buyer writes to a dealer',
  run(backend, { dealerUserId }) {
    const dealer = findUser(backend, dealerUserId)
    const buyer = nextBuyer(backend, dealerUserId)
    if (!dealer || !buyer || !isAnyoneThere(backend, [dealerUserId])) return
    // Keeps unread first messages from piling up. Returning here plans no other try; the chain
    // resumes when greetDealer is called or another buyer finishes.
    if (isSomebodyWaiting(backend, dealerUserId)) return
    const { vehicleList } = callAs(backend, buyer.id, 'GET /common/dealers/:id', {
      params: { id: dealer.dealerId },
    })
    const car = vehicleList[spread(`car ${buyer.id}`, vehicleList.length)]
    // A shop without cars gets no buyer. This comes before the conversation is opened, so no empty
    // one is left behind.
    if (!car) return
    const { conversationId } = callAs(backend, buyer.id, 'POST /common/im/conversation/init', {
      body: { vehicleId: 0, dealerUserId },
    })
    const opening = lines.OPENINGS[spread(buyer.id, lines.OPENINGS.length)]!
    const content = opening[findUser(backend, buyer.id)!.lang].replace('{0}', car.title)
    sendAs(backend, buyer.id, conversationId, { content })
  },
}

/** Lets a simulated person react to a message, when one has got it. */
export function hearMessage(
  backend: Backend,
  conversation: ConversationRow,
  messageId: number,
): void {
  const message = backend.db.one<MessageRow>('select * from messages where id = :messageId', {
    messageId,
  })!
  const listener = otherOf(conversation, message.senderUserId)
  if (!isSimulated(backend, conversation, listener)) return
  // A call whose content cannot be read as a signal falls through and is treated like an ordinary
  // message.
  const signal = message.msgType === 'call' && readCallSignal(message.content)
  if (signal) hearSignal(backend, listener, conversation.id, signal)
  else if (listener === conversation.dealerUserId)
    plan(backend, dealerAnswers, { messageId }, SECONDS_TO_ANSWER)
  else plan(backend, buyerReplies, { messageId }, SECONDS_TO_REPLY)
}

/** A dealer who has come in hears from a buyer soon. */
export function greetDealer(backend: Backend, userId: number): void {
  const user = findUser(backend, userId)
  if (user?.dealerAudit === 1)
    plan(backend, buyerWrites, { dealerUserId: userId }, SECONDS_TO_ARRIVE)
}

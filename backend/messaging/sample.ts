import type { SendMessageRequest } from '../../src/api/conversations'
import { dealerMembers } from '../accounts/users'
import type { Backend } from '../core/backend'
import { HOUR, MINUTE, timeFromNow } from '../core/clock'
import type { Lang } from '../core/texts'
import { DEALERS } from '../dealers/sample-data'
import { openConversation } from './conversations'
import { vehicleCard } from './cards'
import { insertMessage } from './messages'
import { EXCHANGES, TALKS, THANKS, type Line, type Talk } from './sample-talks'

/** Whose conversations fill more than a page: a buyer's with every dealer, and a dealer's with every buyer. */
const BUSY_BUYER = 'Alexey Sokolov'
const BUSY_DEALER = 1
const ASKING_BUYERS = 5
const DAYS_OF_TALKS = 6

interface Buyer {
  id: number
  nickname: string
  lang: Lang
}

const NO_FILE = { fileUrl: '', fileName: '', fileSize: 0 }

function messageOf(
  backend: Backend,
  line: Line,
  lang: Lang,
  vehicleId: number,
): SendMessageRequest {
  const { text, photo, card, call } = line
  if (photo) {
    const car = backend.db.one<{ coverImage: string }>(
      'select coverImage from vehicles where id = :vehicleId',
      { vehicleId },
    )!
    const fileUrl = car.coverImage.replace('/front34/', `/${photo}/`)
    return { msgType: 'image', content: '', fileUrl, fileName: `${photo}.jpg`, fileSize: 318_000 }
  }
  if (card) return { ...NO_FILE, msgType: 'card', content: vehicleCard(backend, card) }
  if (call) {
    const { kind, seconds } = call
    const signal = {
      bizType: 'call',
      action: 'hangup',
      callType: kind,
      roomId: 0,
      duration: seconds,
    }
    return { ...NO_FILE, msgType: 'call', content: JSON.stringify(signal) }
  }
  return { ...NO_FILE, msgType: 'text', content: text![lang] }
}

/** Short talks that make the lists of the busy ones long. */
function shortTalks(buyers: Buyer[]): Talk[] {
  const isTold = (buyer: string, dealerId: number) =>
    TALKS.some((talk) => talk.buyer === buyer && talk.dealerId === dealerId && !talk.staff)
  const pairs = [
    ...DEALERS.map((_, index) => [BUSY_BUYER, index + 1] as const),
    ...buyers.map(({ nickname }) => [nickname, BUSY_DEALER] as const),
    // Most dealers have answered often enough to say how fast they are.
    ...buyers
      .slice(-ASKING_BUYERS)
      .flatMap(({ nickname }) =>
        DEALERS.flatMap((_, index) => (index && index % 5 ? [[nickname, index + 1] as const] : [])),
      ),
  ]
  return pairs
    .filter(([buyer, dealerId]) => !isTold(buyer, dealerId))
    .map(([buyer, dealerId], index) => {
      const { question, answer } = EXCHANGES[index % EXCHANGES.length]!
      const lines: Line[] = [
        { by: 'buyer', after: 0, text: question },
        { by: 'dealer', after: 1 + ((index * 7) % 25), text: answer },
        { by: 'buyer', after: 6, text: THANKS },
      ]
      return {
        buyer,
        dealerId,
        hoursAgo: 30 + ((index * 37) % DAYS_OF_TALKS) * 24 + ((index * 1.37) % 9),
        lines: lines.slice(0, index % 3 ? 3 : 2),
      }
    })
}

/** What is newer than this still waits to be read. */
const UNREAD_HOURS = 6

function addTalk(backend: Backend, buyers: Buyer[], talk: Talk): void {
  const { db } = backend
  const buyer = buyers.find(({ nickname }) => nickname === talk.buyer)!
  const members = dealerMembers(backend, talk.dealerId)
  const seller = talk.staff ? members.find(({ nickname }) => nickname === talk.staff)! : members[0]!
  const { conversationId: id } = openConversation(backend, {
    buyerUserId: buyer.id,
    dealerUserId: seller.id,
    vehicleId: talk.vehicleId,
  })
  const conversation = { id, buyerUserId: buyer.id, dealerUserId: seller.id, vehicleId: 0 }
  let secondsAgo =
    talk.hoursAgo * HOUR + talk.lines.reduce((sum, line) => sum + line.after, 0) * MINUTE
  talk.lines.forEach((line, index) => {
    secondsAgo -= line.after * MINUTE
    const createdAt = timeFromNow(backend, -secondsAgo)
    const isBuyers = line.by === 'buyer'
    const message = messageOf(backend, line, isBuyers ? buyer.lang : 'zh', talk.vehicleId ?? 0)
    const messageId = insertMessage(backend, conversation, isBuyers ? buyer.id : seller.id, {
      ...message,
      createdAt,
    })
    const isUnread = index === talk.lines.length - 1 && talk.hoursAgo < UNREAD_HOURS
    db.update('messages', messageId, { isRead: !isUnread, hintedAt: createdAt })
  })
}

export function sampleConversations(backend: Backend): void {
  const buyers = backend.db.all<Buyer>(
    `select id, nickname, lang from users where isSample and type = 'foreign_buyer'`,
  )
  // The oldest first, so that ids follow the time.
  ;[...TALKS, ...shortTalks(buyers)]
    .sort((a, b) => b.hoursAgo - a.hoursAgo)
    .forEach((talk) => addTalk(backend, buyers, talk))
}

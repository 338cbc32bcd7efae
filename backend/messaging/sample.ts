/*
 * Fills the database with conversations between sample buyers and dealers. Scripted talks are
 * joined with generated short ones, sorted by age, and handed one by one to addTalk, which opens
 * the conversation and writes its lines with times in the past. Each line passes through
 * messageOf, which turns it into a text, a call signal, a file or a card. The users, vehicles,
 * orders and service products that the lines refer to must be in the database before this runs,
 * since the lookups take it for granted that they find a row.
 */
import type { MessageType, SendMessageRequest } from '../../src/api/conversations'
import { dealerMembers } from '../accounts/users'
import type { Backend } from '../core/backend'
import { clipKey, VOICE_MESSAGE } from '../clips'
import { HOUR, MINUTE, timeFromNow } from '../core/clock'
import type { Lang } from '../core/texts'
import { DEALERS } from '../dealers/sample-data'
import { paperKey } from '../pictures'
import { openConversation } from './conversations'
import { fillCard, type CardContent } from './cards'
import { insertMessage } from './messages'
import type { Line, Talk } from './sample-lines'
import { EXCHANGES, TALKS, THANKS } from './sample-talks'
import type { ConversationRow } from './schema'

/** Whose conversations fill more than a page: a buyer's with every dealer, and a dealer's with every buyer. */
const BUSY_BUYER = 'Alexey Sokolov'
/**
 * A dealer id. Ids are taken to run from 1 in the order of DEALERS, which is why shortTalks writes
 * index + 1.
 */
const BUSY_DEALER = 1
const ASKING_BUYERS = 5
const DAYS_OF_TALKS = 6

interface Buyer {
  id: number
  nickname: string
  lang: Lang
}

type Parties = Pick<ConversationRow, 'buyerUserId' | 'dealerUserId' | 'vehicleId'>

const NO_FILE = { fileUrl: '', fileName: '', fileSize: 0 }

/** A photo, clip, paper or voice message, with about the size that it has. */
function fileOf(
  { db }: Backend,
  { photo, video, paper, voice }: Line,
  vehicleId: number,
): SendMessageRequest | undefined {
  if (photo) {
    // The talk must be about a stored vehicle: without a row there is nothing to take coverImage
    // from, and this throws.
    const { coverImage } = db.one<{ coverImage: string }>(
      'select coverImage from vehicles where id = :vehicleId',
      { vehicleId },
    )!
    // Other views of a car differ from its cover in one folder of the path, so with the photo
    // 'rear' a cover 'a/front34/b' becomes 'a/rear/b'. A cover without that folder stays as it is.
    const fileUrl = coverImage.replace('/front34/', `/${photo}/`)
    return { msgType: 'image', content: '', fileUrl, fileName: `${photo}.jpg`, fileSize: 318_000 }
  }
  if (video)
    return {
      msgType: 'video',
      content: '',
      fileUrl: clipKey(video),
      fileName: `${video}.webm`,
      fileSize: 178_000,
    }
  if (paper)
    return {
      msgType: 'file',
      content: '',
      fileUrl: paperKey('licence', vehicleId, 'pdf'),
      fileName: paper,
      fileSize: 86_000,
    }
  if (voice)
    return {
      msgType: 'audio',
      content: '',
      fileUrl: VOICE_MESSAGE,
      fileName: 'voice-message.mp3',
      fileSize: 18_000,
    }
  return undefined
}

/**
 * The order and contract fields of a line hold a vehicle id, not an order id; the order is found
 * by that car and the buyer of the talk.
 */
const orderOf = ({ db }: Backend, vehicleId: number, buyerId: number): number =>
  db.one<{ id: number }>(
    'select id from orders where vehicleId = :vehicleId and buyerId = :buyerId',
    { vehicleId, buyerId },
  )!.id

/**
 * Goes through the shop of the user, so it works for any member of its staff, and takes the first
 * product by sortOrder, with the id to settle ties.
 */
const serviceOf = ({ db }: Backend, dealerUserId: number): number =>
  db.one<{ id: number }>(
    `select serviceProducts.id from serviceProducts join users using (dealerId)
     where users.id = :dealerUserId order by sortOrder, serviceProducts.id`,
    { dealerUserId },
  )!.id

function cardOf(
  backend: Backend,
  { card, service, order, contract }: Line,
  { buyerUserId, dealerUserId }: Parties,
): SendMessageRequest | undefined {
  const make = (msgType: MessageType, content: CardContent): SendMessageRequest => ({
    ...NO_FILE,
    msgType,
    content: fillCard(backend, msgType, content, [buyerUserId, dealerUserId])!,
  })
  if (card) return make('card', { vehicleId: card })
  if (service) return make('service_card', { serviceProductId: serviceOf(backend, dealerUserId) })
  if (order) return make('order_card', { orderId: orderOf(backend, order, buyerUserId) })
  if (contract)
    return make('contract_card', {
      orderId: orderOf(backend, contract, buyerUserId),
      card: 'contract',
    })
  return undefined
}

/**
 * The first kind that is set wins: text, call, file, then card. A line with none of them would
 * yield undefined in spite of the return type.
 */
function messageOf(backend: Backend, line: Line, lang: Lang, parties: Parties): SendMessageRequest {
  const { text, call } = line
  if (text) return { ...NO_FILE, msgType: 'text', content: text[lang] }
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
  return fileOf(backend, line, parties.vehicleId) ?? cardOf(backend, line, parties)!
}

/** Short talks that make the lists of the busy ones long. */
function shortTalks(buyers: Buyer[]): Talk[] {
  // A scripted talk with a named member of staff does not count, because generated talks go to the
  // first member of the shop and so belong to another conversation.
  const isTold = (buyer: string, dealerId: number) =>
    TALKS.some((talk) => talk.buyer === buyer && talk.dealerId === dealerId && !talk.staff)
  // The asking buyers skip each index that is a multiple of 5, so they write to dealers 2 to 5, 7
  // to 10 and so on. Dealer 1 needs no third entry, as the second group pairs it with every buyer.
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
      // The index counts the pairs left after the filter, so a new scripted talk shifts the texts
      // and times of the generated ones behind it.
      const { question, answer } = EXCHANGES[index % EXCHANGES.length]!
      // The answer comes after 1 to 25 minutes: at index 4, 28 % 25 is 3, so after 4.
      const lines: Line[] = [
        { by: 'buyer', after: 0, text: question },
        { by: 'dealer', after: 1 + ((index * 7) % 25), text: answer },
        { by: 'buyer', after: 6, text: THANKS },
      ]
      // Index 4 gives 30 + 4 * 24 + 5.48, about 131 hours. The least is 30, well over
      // UNREAD_HOURS, so generated talks are all read. Where the index divides by 3, the thanks
      // are cut and the dealer has the last word.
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
  const conversation: ConversationRow = {
    id,
    buyerUserId: buyer.id,
    dealerUserId: seller.id,
    vehicleId: talk.vehicleId ?? 0,
    askedCar: 0,
    askedAt: '',
  }
  // Starts early enough for the last line to fall exactly hoursAgo before now. With gaps of 0, 5
  // and 6 minutes, the first line is 11 minutes older than that, the second 6.
  let secondsAgo =
    talk.hoursAgo * HOUR + talk.lines.reduce((sum, line) => sum + line.after, 0) * MINUTE
  talk.lines.forEach((line, index) => {
    secondsAgo -= line.after * MINUTE
    const createdAt = timeFromNow(backend, -secondsAgo)
    const isBuyers = line.by === 'buyer'
    const message = messageOf(backend, line, isBuyers ? buyer.lang : 'zh', conversation)
    const messageId = insertMessage(backend, conversation, isBuyers ? buyer.id : seller.id, {
      ...message,
      createdAt,
    })
    // Only the last line can be unread, whichever side wrote it.
    const isUnread = index === talk.lines.length - 1 && talk.hoursAgo < UNREAD_HOURS
    // Sets what a live chat would set over time. hintedAt is filled so that the assistant has no
    // sample line left to read, and a recalled line was taken back a minute after it was sent.
    db.update('messages', messageId, {
      isRead: !isUnread,
      hintedAt: createdAt,
      recalledAt: line.isRecalled ? timeFromNow(backend, -secondsAgo + MINUTE) : '',
    })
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

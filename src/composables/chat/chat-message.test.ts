/*
 * Checks how stored records become the messages a viewer sees: what card a payload yields, whose
 * side a call stands on, and how a page is ordered and named. Each case fills a partial record up
 * to a whole one, so it names only the fields it depends on. The parsing underneath is the real
 * one; the session is replaced, and the viewer is user 1 throughout.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { ChatMessageRecord } from '@/api/conversations'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { cardPayloadOf } from './chat-card'
import { buildChatMessage, buildChatMessages } from './chat-message'

vi.mock('@/stores/session', () => ({ sessionNickname: { value: 'Me' } }))
// Card titles depend on the locale: with Russian set, titleRu wins over title, and title is used
// where titleRu is missing.
beforeAll(() => setLocale('ru'))

const VIEWER = 1
const record = (fields: Partial<ChatMessageRecord>) => fillHoles(fields, ChatMessageRecord)
const build = (fields: Partial<ChatMessageRecord>) => buildChatMessage(record(fields), VIEWER)

const SNAPSHOT = {
  title: '车',
  titleRu: 'Авто',
  price: 5,
  totalPrice: 9,
  currency: 'USD',
  coverImage: 'car.jpg',
  thumbImage: 'order.jpg',
}
const withSnapshot = (payload: object, snapshot: object = SNAPSHOT) =>
  JSON.stringify({ ...payload, snapshot })

// A card needs a reference above 0 under the key of its own kind. So vehicleId 0 yields none, nor
// does orderId in a vehicle card, where the missing vehicleId becomes NaN.
test.each([
  [
    'card',
    withSnapshot({ vehicleId: 12 }),
    { refId: 12, title: 'Авто', amount: 5, currency: '', cover: 'car.jpg', year: 0 },
  ],
  [
    'order_card',
    withSnapshot({ orderId: 3 }),
    { refId: 3, amount: 9, currency: 'USD', cover: 'order.jpg', buyerSigned: false },
  ],
  ['service_card', withSnapshot({ serviceProductId: 2 }, { title: '服务' }), { title: '服务' }],
  ['card', withSnapshot({ vehicleId: 0 }), undefined],
  ['card', withSnapshot({ orderId: 3 }), undefined],
  ['card', '{"vehicleId":12}', undefined],
  ['card', 'Vehicle', undefined],
  ['card', 'null', undefined],
] as const)('a message "%s" with %s holds the card %j', (msgType, content, card) => {
  const message = build({ msgType, content })
  // The kind follows from the message type alone, so it stays "card" even when the content cannot
  // be read.
  expect(message.kind).toBe('card')
  if (card) expect(message.card).toMatchObject(card)
  else expect(message.card).toBeUndefined()
})

test('a card is sent as what it is of', () => {
  expect([cardPayloadOf('service_card', 7), cardPayloadOf('contract_card', 8)]).toEqual([
    '{"serviceProductId":7}',
    '{"orderId":8,"card":"contract"}',
  ])
})

const signal = (action: string, fromUserId?: number) =>
  JSON.stringify({ bizType: 'call', action, fromUserId })

test('a call belongs to whoever its signal names, and shows once it is over', () => {
  const call = (content: string, senderUserId: number) => {
    const { out, hidden, kind } = build({ msgType: 'call', content, senderUserId })
    return { out, hidden, kind }
  }
  // The invite names nobody, as JSON leaves out undefined, so the record's sender decides. The
  // other two go by the signal, against their record's sender.
  expect([
    call(signal('invite'), VIEWER),
    call(signal('hangup', VIEWER), 2),
    call(signal('reject', 2), VIEWER),
  ]).toEqual([
    { out: true, hidden: true, kind: 'text' },
    { out: true, hidden: false, kind: 'text' },
    { out: false, hidden: false, kind: 'text' },
  ])
})

test('a page is read from its oldest message on, and lends a call the name of its sender', () => {
  // Newest first, as the history comes. The names are gathered from the oldest on, so for user 2
  // "New name" overwrites "Old name", and call 9 takes it instead of "Service".
  const page = [
    record({ id: 9, msgType: 'call', content: signal('hangup', 2), senderUserName: 'Service' }),
    record({ id: 8, senderUserId: 2, senderUserName: 'New name', senderUserAvatar: 'new.jpg' }),
    record({ id: 7, senderUserId: 2, senderUserName: 'Old name' }),
  ]
  expect(buildChatMessages(page, VIEWER)).toMatchObject([
    { id: 7, senderName: 'Old name' },
    { id: 8 },
    { id: 9, senderName: 'New name', avatar: 'new.jpg' },
  ])
})

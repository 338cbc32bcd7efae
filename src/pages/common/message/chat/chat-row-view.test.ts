/*
 * Checks how chat messages become rows and how the assistant's hint is parsed. Most tests pass
 * partial messages through `build`, which fills in the rest and uses a shared context that a test
 * can override in part. Calls and cards are made from JSON by the real parsers, so those are
 * covered too. The expected texts depend on the English locale, the fixed clock and the Shanghai
 * time zone set up before the tests.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { parseCallSignal } from '@/composables/call/call-signal'
import { parseCardSnapshot, type CardType } from '@/composables/chat/chat-card'
import type { ChatMessage } from '@/composables/chat/chat-message'
import { setLocale } from '@/locale/locale'
import { setTimeZone } from '@/stores/time-zone'
import { parseAiHint } from './ai-hint'
import { buildChatRowViews, type ChatRowContext } from './chat-row-view'
import { message } from './testing'

const context: ChatRowContext = {
  self: { name: 'Me', avatar: 'me.jpg' },
  peer: { name: 'Peer' },
  orderRole: 'buyer',
  signBriefs: new Map(),
  sendStates: new Map(),
}
/**
 * Ids count from 1 in list order unless a test gives its own.
 */
const build = (messages: Partial<ChatMessage>[], with_: Partial<ChatRowContext> = {}) =>
  buildChatRowViews(
    messages.map((fields, index) => message({ id: index + 1, ...fields })),
    { ...context, ...with_ },
  )

beforeAll(() => setLocale('en'))
beforeEach(() => {
  // Months count from 0, so this is 10 May 12:00 UTC, or 20:00 in Shanghai; "Yesterday" below
  // means 9 May there.
  vi.useFakeTimers({ now: Date.UTC(2026, 4, 10, 12) })
  setTimeZone('Asia/Shanghai')
})
afterAll(() => void vi.useRealTimers())

test('a time stands above each new talk, as the reader counts the days', () => {
  // Times come in UTC and are shown eight hours later, so 16:30 on 8 May reads as 00:30 on 9 May.
  // The gap is measured from the message just before, not from the last divider: 16:35 is exactly
  // five minutes on and gets none, while 16:45 is 5:01 after 16:39:59 and gets one. The message
  // without a time in between gets no divider and leaves the earlier time standing for that
  // comparison.
  const times = [
    ['2026-05-07 03:00:00', '05-07 11:00'],
    ['2026-05-08 16:30:00', 'Yesterday 00:30'],
    ['2026-05-08 16:35:00', ''],
    ['2026-05-08 16:39:59', ''],
    ['', ''],
    ['2026-05-08 16:45:00', 'Yesterday 00:45'],
    ['2026-05-09 23:00:00', '07:00'],
  ] as const
  const rows = build(times.map(([createdAt]) => ({ createdAt })))
  expect(rows.map(({ timeDivider }) => timeDivider)).toEqual(times.map(([, shown]) => shown))
})

test('each side has its name and picture, and a message keeps its place when its copy comes', () => {
  // A message with an `imMsgKey` is keyed by it and not by its id, so a change of id leaves the
  // row's key alone. The peer's name has a fallback in the context, but the peer's picture has
  // none.
  expect(
    build([
      { id: -3, out: true, imMsgKey: 'k' },
      { id: 5, senderName: 'Li', avatar: 'li.jpg' },
      { id: 6, avatar: '' },
    ]),
  ).toMatchObject([
    { key: 'k', name: 'Me', avatar: 'me.jpg' },
    { key: 5, name: 'Li', avatar: 'li.jpg' },
    { key: 6, name: 'Peer', avatar: '' },
  ])
})

const call = (action: string, roomId: number, fields = {}) => ({
  call: parseCallSignal(JSON.stringify({ bizType: 'call', action, roomId, ...fields })),
})

test('a call stands there once, however many signals it took', () => {
  // A signal is dropped when the next message is about the same room, so of room 7 the last one,
  // the rejected video call, makes the row. The 65 seconds of the hangup before it don't show.
  const rows = build([
    { ...call('invite', 7), hidden: true },
    { ...call('hangup', 7, { duration: 65 }) },
    { ...call('reject', 7, { callType: 'video' }) },
    { ...call('hangup', 8, { duration: 5 }) },
  ])
  expect(rows).toMatchObject([
    { kind: 'call', icon: 'video-camera', text: 'Video call Not connected' },
    { kind: 'call', icon: 'phone', text: 'Voice call 00:05' },
  ])
})

// Each case is a name, the fields of one message and the part of its row that matters. A recalled
// photo loses its address as well as its kind.
test.each<[string, Partial<ChatMessage>, object]>([
  [
    'a recalled photo',
    { kind: 'image', mediaUrl: 'a.jpg', isRecalled: true },
    { kind: 'text', text: 'Message recalled', mediaUrl: '' },
  ],
  ['a photo', { kind: 'image', mediaUrl: 'a.jpg' }, { kind: 'image', mediaUrl: 'a.jpg', icon: '' }],
  [
    'a file',
    { kind: 'file', fileName: 'report.pdf' },
    { kind: 'file', icon: 'file', text: 'report.pdf' },
  ],
  [
    'a voice message',
    { kind: 'audio', fileName: 'a.mp3' },
    { kind: 'audio', icon: 'mic', text: 'Voice' },
  ],
  [
    'a card that has nothing to show',
    { kind: 'card', text: 'Vehicle' },
    { kind: 'text', text: 'Vehicle' },
  ],
])('%s', (_name, fields, row) => {
  expect(build([fields])).toMatchObject([row])
})

function cardOf(
  kind: CardType,
  payload: object,
  snapshot: object,
  with_?: Partial<ChatRowContext>,
) {
  // The card goes through JSON and the parser, as a received one would, before a row is built
  // around it.
  const card = parseCardSnapshot(JSON.stringify({ ...payload, snapshot }), kind)
  return build([{ kind: 'card', msgType: kind, card }], with_)[0]!.card
}

test('cards tell what they are of', () => {
  // The mileage counts in units of ten thousand km, so 3.5 reads as 35k. No price is given, hence
  // the empty amount.
  const car = { brandName: 'Li Auto', seriesName: 'L7', year: 2023, mileage: 3.5 }
  expect(cardOf('card', { vehicleId: 4 }, car)).toMatchObject({
    label: 'Vehicle',
    subLine: 'Li Auto L7 · 2023 · 35k km',
    amount: '',
    target: 'vehicle',
    refId: 4,
  })
  const order = {
    orderNo: 'VM1',
    status: 'SHIPPED',
    orderType: 'used_car',
    totalPrice: 900,
    currency: 'USD',
  }
  expect(cardOf('order_card', { orderId: 5 }, order)).toMatchObject({
    isDoc: true,
    no: 'VM1',
    amount: '$900',
    statusText: 'Awaiting delivery',
    signs: [],
  })
  // The same status is worded for the side that reads it: the buyer awaits what the merchant has
  // shipped.
  const sold = cardOf('order_card', { orderId: 5 }, order, { orderRole: 'merchant' })
  expect(sold?.statusText).toBe('Shipped')
  for (const orderRole of ['buyer', 'merchant'] as const) {
    const open = { ...order, status: 'PENDING_CONTRACT' }
    // Who has signed by now it cannot tell.
    expect(cardOf('order_card', { orderId: 5 }, open, { orderRole })?.statusText).toBe(
      'Contract signing',
    )
  }
})

test('a contract shows who has signed it by now, not when it was sent', () => {
  const sent = { dealerSigned: true, buyerSigned: false, contractNo: 'C1' }
  // Without a brief the card's own snapshot decides. With one, it is found by the card's `refId`,
  // here the order id 5, and overrides the snapshot.
  const signs = (with_?: Partial<ChatRowContext>) =>
    cardOf('contract_card', { orderId: 5 }, sent, with_)?.signs.map(({ text }) => text)
  expect(signs()).toEqual(['Dealer Signed', 'Buyer To sign'])
  const signBriefs = new Map([[5, { dealerSigned: true, buyerSigned: true }]])
  expect(signs({ signBriefs })).toEqual(['Dealer Signed', 'Buyer Signed'])
})

/**
 * Of these suggestions only "Ok" is kept: the empty text and the number are filtered out.
 */
const HINT = {
  generated_at: 'now',
  detected_lang: 'zh',
  translation: 'Yes',
  suggestions: ['Ok', '', 5],
}

// A hint needs `generated_at` and either a translation or a suggestion. An unknown language such
// as "fr" only empties `langKey`; the translation still shows.
test.each([
  ['', undefined],
  ['{}', undefined],
  ['null', undefined],
  ['no JSON', undefined],
  [JSON.stringify({ ...HINT, generated_at: '' }), undefined],
  [JSON.stringify({ ...HINT, translation: '', suggestions: [] }), undefined],
  [JSON.stringify(HINT), { langKey: 'locale.zh', translation: 'Yes', suggestions: ['Ok'] }],
  [
    JSON.stringify({ generated_at: 'now', detected_lang: 'fr', translation: 'Oui' }),
    { langKey: '', translation: 'Oui', suggestions: [] },
  ],
])('the assistant says with %s: %j', (text, hint) => {
  expect(parseAiHint(text)).toEqual(hint)
})

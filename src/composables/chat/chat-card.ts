import type { MessageType } from '@/api/conversations'
import { currentLocale, type MessageKey } from '@/locale/locale'
import { isRecord, readJsonRecord } from '@/utils/json-record'

export const MSG_TYPE_VEHICLE_CARD = 'card'
export const MSG_TYPE_SERVICE_CARD = 'service_card'
export const MSG_TYPE_ORDER_CARD = 'order_card'
export const MSG_TYPE_CONTRACT_CARD = 'contract_card'

export type CardType =
  | typeof MSG_TYPE_VEHICLE_CARD
  | typeof MSG_TYPE_SERVICE_CARD
  | typeof MSG_TYPE_ORDER_CARD
  | typeof MSG_TYPE_CONTRACT_CARD

/** What each kind of card is called; a message is a card when its type stands here. */
export const CARD_LABEL_KEYS: Readonly<Record<CardType, MessageKey>> = {
  card: 'commonMessageChat.cardVehicle',
  service_card: 'commonMessageChat.cardService',
  order_card: 'commonMessageChat.cardOrder',
  contract_card: 'commonMessageChat.cardContract',
}

export const isCardType = (msgType: MessageType): msgType is CardType =>
  Object.hasOwn(CARD_LABEL_KEYS, msgType)

/** What a card shows, as it was when it was sent. Texts may be "", numbers 0. */
export interface CardSnapshot {
  kind: CardType
  /** Of the vehicle, the service, or the order. */
  refId: number
  title: string
  /** An object key or address. */
  cover: string
  brandName: string
  seriesName: string
  description: string
  year: number
  mileage: number
  orderNo: string
  contractNo: string
  orderType: string
  status: string
  dealerSigned: boolean
  buyerSigned: boolean
  amount: number
  /** Only orders have one; other amounts are in CNY. */
  currency: string
}

/** The payload that names what the card is of; the backend adds what it shows. */
export function cardPayloadOf(kind: CardType, id: number): string {
  if (kind === MSG_TYPE_VEHICLE_CARD) return JSON.stringify({ vehicleId: id })
  if (kind === MSG_TYPE_SERVICE_CARD) return JSON.stringify({ serviceProductId: id })
  return JSON.stringify({
    orderId: id,
    ...(kind === MSG_TYPE_CONTRACT_CARD && { card: 'contract' }),
  })
}

const REF_KEYS: Record<CardType, string> = {
  card: 'vehicleId',
  service_card: 'serviceProductId',
  order_card: 'orderId',
  contract_card: 'orderId',
}

/** The card in a message's content; undefined when it has nothing to show. */
export function parseCardSnapshot(content: string, kind: CardType): CardSnapshot | undefined {
  const payload = readJsonRecord(content)
  const snapshot = payload?.snapshot
  if (!isRecord(snapshot)) return undefined

  const text = (key: string) => (typeof snapshot[key] === 'string' ? snapshot[key] : '')
  const number = (key: string) => (typeof snapshot[key] === 'number' ? snapshot[key] : 0)
  const refId = Number(payload?.[REF_KEYS[kind]])
  if (!(refId > 0)) return undefined

  const isOfOrder = kind === MSG_TYPE_ORDER_CARD || kind === MSG_TYPE_CONTRACT_CARD
  const localTitles: Record<string, string> = { en: text('titleEn'), ru: text('titleRu') }
  return {
    kind,
    refId,
    title: localTitles[currentLocale.value] || text('title'),
    cover: text(isOfOrder ? 'thumbImage' : 'coverImage'),
    brandName: text('brandName'),
    seriesName: text('seriesName'),
    description: text('description'),
    year: number('year'),
    mileage: number('mileage'),
    orderNo: text('orderNo'),
    contractNo: text('contractNo'),
    orderType: text('orderType'),
    status: text('status'),
    dealerSigned: snapshot.dealerSigned === true,
    buyerSigned: snapshot.buyerSigned === true,
    amount: number(isOfOrder ? 'totalPrice' : 'price'),
    currency: isOfOrder ? text('currency') : '',
  }
}

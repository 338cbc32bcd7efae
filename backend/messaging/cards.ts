import type { MessageType } from '../../src/api/conversations'
import { findSeries } from '../catalogue/catalogue'
import type { Backend } from '../core/backend'
import { notFound } from '../core/failures'
import type { Call } from '../core/route'
import type { Lang, Texts } from '../core/texts'
import type { User } from '../core/who'

/** What a card shows, as it was when it was sent; pictures are object keys. */
interface Snapshot {
  title: Texts
  brandName?: Texts
  seriesName?: Texts
  description?: Texts
  coverImage?: string
  thumbImage?: string
  year?: number
  mileage?: number
  price?: number
  orderNo?: string
  contractNo?: string
  orderType?: string
  status?: string
  totalPrice?: number
  currency?: string
  dealerSigned?: boolean
  buyerSigned?: boolean
}

/** A card's content: the id that was sent, with what the backend has added. */
export interface CardContent {
  vehicleId?: number
  serviceProductId?: number
  orderId?: number
  /** Tells the card of a contract from that of its order. */
  card?: 'contract'
  snapshot?: Snapshot
}

const CARDS: MessageType[] = ['card', 'service_card', 'order_card', 'contract_card']

export const isCard = (msgType: MessageType): boolean => CARDS.includes(msgType)

function readCard(content: string): CardContent | undefined {
  try {
    const card = JSON.parse(content) as CardContent | null
    return typeof card === 'object' && card ? card : undefined
  } catch {
    return undefined
  }
}

/** The kind of a card by what it is of; undefined for what is no card. */
export function cardTypeOf(content: string): MessageType | undefined {
  const { vehicleId, serviceProductId, orderId, card } = readCard(content) ?? {}
  if (vehicleId) return 'card'
  if (serviceProductId) return 'service_card'
  return orderId ? (card === 'contract' ? 'contract_card' : 'order_card') : undefined
}

function vehicleSnapshot({ db }: Backend, id: number): Snapshot | undefined {
  const car = db.one<{
    title: string
    coverImage: string
    seriesId: number
    year: number
    mileage: number
    price: number
  }>(
    `select title, coverImage, seriesId, year, mileage, price from vehicles where id = :id and auditStatus = 1`,
    { id },
  )
  if (!car) return undefined
  const { seriesId, title, ...facts } = car
  const series = findSeries(seriesId)
  return {
    ...facts,
    title: JSON.parse(title),
    ...(series && { brandName: series.brand.name, seriesName: series.name }),
  }
}

function serviceSnapshot({ db }: Backend, id: number): Snapshot | undefined {
  const service = db.one<{ title: string; description: string; coverImage: string; price: number }>(
    'select title, description, coverImage, price from serviceProducts where id = :id and status = 1',
    { id },
  )
  return (
    service && {
      ...service,
      title: JSON.parse(service.title),
      description: JSON.parse(service.description),
    }
  )
}

function orderSnapshot(
  backend: Backend,
  id: number,
  userIds: [number, number],
): Snapshot | undefined {
  const card = backend.domains
    .map((domain) => domain.orderCard?.(backend, id, userIds))
    .find(Boolean)
  if (!card) return undefined
  const { image, ...facts } = card
  return { ...facts, thumbImage: image }
}

/** A card between these two users with what it shows; undefined when there is no such thing to show them. */
export function fillCard(
  backend: Backend,
  msgType: MessageType,
  card: CardContent,
  userIds: [number, number],
): string | undefined {
  const { vehicleId, serviceProductId, orderId } = card
  const snapshot =
    msgType === 'card'
      ? vehicleSnapshot(backend, Number(vehicleId))
      : msgType === 'service_card'
        ? serviceSnapshot(backend, Number(serviceProductId))
        : orderSnapshot(backend, Number(orderId), userIds)
  return snapshot && JSON.stringify({ ...card, snapshot })
}

/**
 * Completes a card with what it shows. The app also sends cards that hold a text in place of an id, when the messaging
 * service cannot be reached: these stay as they are.
 */
export function completeCard(
  call: Call<User>,
  msgType: MessageType,
  content: string,
  otherUserId: number,
): string {
  const card = readCard(content)
  if (!card) return content
  const filled = fillCard(call, msgType, card, [call.user.id, otherUserId])
  if (!filled) throw notFound()
  return filled
}

/** A card's content as one of the two reads it. */
export function showCard(content: string, lang: Lang, address: (key: string) => string): string {
  const card = readCard(content)
  if (!card?.snapshot) return content
  const { title, brandName, seriesName, description, coverImage, thumbImage, ...facts } =
    card.snapshot
  return JSON.stringify({
    ...card,
    snapshot: {
      ...facts,
      title: title.zh,
      titleEn: title.en,
      titleRu: title.ru,
      brandName: brandName?.[lang],
      seriesName: seriesName?.[lang],
      description: description?.[lang],
      coverImage: coverImage && address(coverImage),
      thumbImage: thumbImage && address(thumbImage),
    },
  })
}

/** The car that a card shows, 0 for another card. */
export const shownVehicleId = (content: string): number => readCard(content)?.vehicleId ?? 0

export const cardTitle = (msgType: MessageType, content: string, lang: Lang): string =>
  isCard(msgType) ? (readCard(content)?.snapshot?.title[lang] ?? '') : ''

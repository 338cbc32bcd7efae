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
interface CardContent {
  vehicleId?: number
  serviceProductId?: number
  orderId?: number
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

function orderSnapshot(call: Call<User>, id: number, otherUserId: number): Snapshot | undefined {
  const card = call.domains
    .map((domain) => domain.orderCard?.(call, id, [call.user.id, otherUserId]))
    .find(Boolean)
  if (!card) return undefined
  const { image, ...facts } = card
  return { ...facts, thumbImage: image }
}

/** The card of a car, complete. */
export const vehicleCard = (backend: Backend, vehicleId: number): string =>
  JSON.stringify({ vehicleId, snapshot: vehicleSnapshot(backend, vehicleId) })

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
  const { vehicleId, serviceProductId, orderId } = card
  const snapshot =
    msgType === 'card'
      ? vehicleSnapshot(call, Number(vehicleId))
      : msgType === 'service_card'
        ? serviceSnapshot(call, Number(serviceProductId))
        : orderSnapshot(call, Number(orderId), otherUserId)
  if (!snapshot) throw notFound()
  return JSON.stringify({ ...card, snapshot })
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

export const cardTitle = (msgType: MessageType, content: string, lang: Lang): string =>
  isCard(msgType) ? (readCard(content)?.snapshot?.title[lang] ?? '') : ''

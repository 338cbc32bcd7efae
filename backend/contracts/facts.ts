import type { OrderDocumentType } from '../../src/api/contracts'
import type { Backend } from '../core/backend'
import { fill, type Texts } from '../core/texts'
import { wholeUnits } from '../orders/money'
import { orderLines, type Order } from '../orders/order'
import { portTexts } from '../regions/ports'
import { regionTexts } from '../regions/regions'
import { DOCUMENTS, EARLIER_CLAUSES, PAID_AFTER, SHIPMENT } from './document-texts'

export interface Party {
  name: Texts
  address: Texts
  contact: string
}

/** What a document says, as it was drawn up: the shop, the listing and our own wording may change. */
export interface Facts {
  dealer: Party
  vehicle: { vin: string; year: number; mileage: number }
  /** What the car costs between two firms in China, in yuan. Without it the order's price and currency hold. */
  priceCny?: number
  /** Missing where an earlier version drew it up and nobody opened it there. */
  clauses?: Texts[]
}

interface Listing {
  vin: string
  year: number
  mileage: number
  price: number
  cityCode: string
}

/** The listing's price where the order has kept it: to another currency and back it would be a few yuan off. */
function priceInYuan(backend: Backend, { id, exchangeRate }: Order, listed: number): number {
  const { unitPrice } = orderLines(backend, id).find(({ itemType }) => itemType !== 'LOGISTICS')!
  const isKept = unitPrice === wholeUnits(listed / exchangeRate)
  return wholeUnits(isKept ? listed : unitPrice * exchangeRate)
}

/** The city is that of the car, if it is known. */
function shipmentOf({ address, departurePort, logisticsMode }: Order, city?: Texts): Texts {
  if (logisticsMode === 'offline') return SHIPMENT.offline
  const port = portTexts(departurePort || '—')
  const arrival = portTexts(address?.portCode || '—')
  // Some ports are called after a part of their city and the city itself.
  const isNamed = !city || port.zh.includes(city.zh)
  return isNamed
    ? fill(SHIPMENT.fromPort, port, arrival)
    : fill(SHIPMENT.fromCity, city, port, arrival)
}

/** What a document says that an earlier version drew up without its words. */
export const earlierClauses = (order: Order, type: OrderDocumentType): Texts[] =>
  DOCUMENTS[type].clauses.map((clause, index) =>
    fill(EARLIER_CLAUSES[type]?.[index] ?? clause, shipmentOf(order)),
  )

/** As the shop, the listing and our wording are now. */
export function factsOf(backend: Backend, order: Order, type: OrderDocumentType): Facts {
  const { db } = backend
  const { dealerId, vehicleId } = order
  const dealer = db.one<Record<keyof Party, string>>(
    `select enterpriseName as name, companyAddress as address, contactName || ' ' || contactPhone as contact
     from dealers where id = :dealerId`,
    { dealerId },
  )!
  const { price, cityCode, ...vehicle } = db.one<Listing>(
    'select vin, year, mileage, price, cityCode from vehicles where id = :vehicleId',
    { vehicleId },
  )!
  const shipment = shipmentOf(order, regionTexts(cityCode))
  const paidAfter = PAID_AFTER[order.logisticsMode === 'offline' ? 'offline' : 'platform']
  return {
    dealer: {
      name: JSON.parse(dealer.name),
      address: JSON.parse(dealer.address),
      contact: dealer.contact,
    },
    vehicle,
    ...(type === 'DEALER_CONTRACT' && { priceCny: priceInYuan(backend, order, price) }),
    clauses: DOCUMENTS[type].clauses.map((clause) => fill(clause, shipment, paidAfter)),
  }
}

import type { OrderType } from '../../src/api/order-status'
import { frozenDealers } from '../accounts/freeze'
import type { Call } from '../core/route'
import { texts, type Texts } from '../core/texts'

/** Something that a buyer can order, as it stands now. */
export interface Offer {
  itemType: OrderType
  itemId: number
  title: Texts
  /** CNY a unit. */
  price: number
  /** An object key. */
  image: string
  dealerId: number
  /** Why it cannot be ordered, for this buyer. */
  refusal?: Texts
}

const GONE = texts('已下架', 'No longer on offer', 'Снято с продажи')
const SOLD = texts('已售出', 'Sold', 'Продано')
const HELD = texts(
  '其他买家交易中',
  'Another buyer is in transaction',
  'Сделка с другим покупателем',
)
const ORDERED = texts(
  '您已下单此车',
  'You have already ordered this car',
  'Вы уже заказали этот автомобиль',
)
const OWN = texts('自己店铺的商品', 'Sold by your own shop', 'Товар вашего магазина')

interface OfferRow {
  title: string
  price: number
  image: string
  dealerId: number
  status: number
  isApproved: number
  lockedBy: number
  /** The caller has an order for the car that has not come to nothing. */
  isOrdered: number
}

/** A certified dealer with somebody to take the order: the platform may have frozen its accounts. */
const IS_OPEN = `dealers.auditStatus = 1 and dealers.id not in ${frozenDealers}`

const SELECT: Partial<Record<OrderType, string>> = {
  used_car: `
    select title, price, coverImage as image, dealerId, status, lockedBy,
      vehicles.auditStatus = 1 and ${IS_OPEN} as isApproved,
      exists (select 1 from orders
        where vehicleId = :itemId and buyerId = :userId and status <> 'CANCELLED') as isOrdered
    from vehicles join dealers on dealers.id = dealerId where vehicles.id = :itemId`,
  service: `
    select title, price, coverImage as image, dealerId, status, 0 as lockedBy, ${IS_OPEN} as isApproved,
      0 as isOrdered
    from serviceProducts join dealers on dealers.id = dealerId where serviceProducts.id = :itemId`,
}

function refusalOf({ user }: Call, row: OfferRow): Texts | undefined {
  if (row.isOrdered) return ORDERED
  if (row.status === 2) return SOLD
  if (row.status !== 1 || !row.isApproved) return GONE
  if (row.lockedBy && row.lockedBy !== user?.id) return HELD
  return user?.dealerId === row.dealerId ? OWN : undefined
}

/** New cars are shown and asked about, but never ordered; neither is what has been deleted. */
export function findOffer(call: Call, itemType: OrderType, itemId: number): Offer | undefined {
  const sql = Object.hasOwn(SELECT, itemType) ? SELECT[itemType] : undefined
  const row = sql && call.db.one<OfferRow>(sql, { itemId, userId: call.user?.id ?? 0 })
  if (!row) return undefined
  const { title, price, image, dealerId } = row
  return {
    itemType,
    itemId,
    title: JSON.parse(title),
    price,
    image,
    dealerId,
    refusal: refusalOf(call, row),
  }
}

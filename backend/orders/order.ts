/*
 * Holds the tables for orders and their lines, and the basic ways to read and change them. Rows
 * are read through selectOrders, which adds the amount, and become orders in asOrder, which parses
 * the JSON columns. Routes acting for a user load an order through boughtOrder or soldOrder, the
 * backend's own steps through findOrder. moveOrder then writes a new status back by id.
 */
import type { OrderStatus, OrderType } from '../../src/api/order-status'
import type { OrderItem, OrderTimeline } from '../../src/api/orders'
import type { AddressRow } from '../address-book/addresses'
import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { notFound } from '../core/failures'
import type { Call } from '../core/route'
import type { Texts } from '../core/texts'
import type { User } from '../core/who'
import type { CurrencyCode } from '../platform/currencies'

/**
 * orderNo is generated from createdAt and id, so it can't be written and would change if createdAt
 * did. Eight hours are added before the day is taken, the century is cut off, and the id is padded
 * to five digits: day 20300102 and id 42 give VM30010200042. A longer id just makes the number
 * longer.
 */
export const ordersSchema = `
  create table orders (
    id integer primary key autoincrement,
    -- With the day in China.
    orderNo text generated always as
      ('VM' || substr(replace(date(createdAt, '+8 hours'), '-', ''), 3) || printf('%05d', id)),
    orderType text,
    buyerId integer references users,
    dealerId integer references dealers,
    -- The member of the dealer whose order it is.
    sellerId integer references users,
    -- 0 for a service.
    vehicleId integer,
    -- Texts in three languages.
    title text,
    coverImage text,
    currency text,
    -- CNY for one unit of the currency, as it was when the order was placed.
    exchangeRate real,
    status text,
    remark text default '',
    -- A copy: the buyer's address book may change.
    address text,
    logisticsMode text,
    departurePort text default '',
    regCertKey text default '',
    drivingLicenceKey text default '',
    -- When each step was taken, '' for those to come.
    createdAt text,
    contractSentAt text default '',
    contractSignedAt text default '',
    paidAt text default '',
    shippedAt text default '',
    disputedAt text default '',
    completedAt text default '',
    cancelledAt text default '',
    lastProgressAt text,
    -- When it is cancelled unless both sides have signed for its car; '' when it does not wait for a contract.
    endsAt text default '',
    -- When it completes, or has done so, without a word of its buyer; '' when it does not wait for one. A
    -- complaint keeps the day of what has not come, which waits again after it.
    completesAt text default '',
    -- Whether the day for which it waits was put off, as the backend was off on an earlier one.
    isPutOff integer default 0
  );
  create index orders_buyer on orders (buyerId);
  create index orders_dealer on orders (dealerId);
  create index orders_bought on orders (buyerId, status);
  create index orders_sold on orders (dealerId, status);
  create index orders_vehicle on orders (vehicleId, buyerId);
  -- What is sold, and the freight. An amount is always unit price × quantity.
  create table orderLines (
    id integer primary key autoincrement,
    orderId integer references orders,
    itemType text,
    itemId integer,
    title text,
    unitPrice integer,
    quantity integer
  );
  create index orderLines_order on orderLines (orderId);
`

export interface Order extends OrderTimeline {
  id: number
  orderNo: string
  orderType: OrderType
  buyerId: number
  dealerId: number
  sellerId: number
  vehicleId: number
  title: Texts
  coverImage: string
  currency: CurrencyCode
  exchangeRate: number
  status: OrderStatus
  remark: string
  address: Omit<AddressRow, 'id'> | null
  logisticsMode: 'platform' | 'offline' | 'none'
  departurePort: string
  regCertKey: string
  drivingLicenceKey: string
  lastProgressAt: string
  endsAt: string
  completesAt: string
  isPutOff: number
  /** The sum of its lines, in `currency`. */
  amount: number
}

/**
 * An order as the database returns it, with title and address still JSON text.
 */
export type OrderRow = Omit<Order, 'title' | 'address'> & { title: string; address: string }

/**
 * The amount is summed on each read and never stored, so it can't drift from the lines. An order
 * without lines gets null, not 0. The inner query needs the prefix in orders.id, as orderLines has
 * an id of its own.
 */
export const selectOrders = `
  select orders.*, (select sum(unitPrice * quantity) from orderLines where orderId = orders.id) as amount
  from orders`

export const asOrder = (row: OrderRow): Order => ({
  ...row,
  title: JSON.parse(row.title),
  address: JSON.parse(row.address),
})

/** Any order, for the backend's own steps. */
export function findOrder({ db }: Backend, id: number): Order | undefined {
  // No row gives undefined rather than an error; the callers below turn that into not found.
  const row = db.one<OrderRow>(`${selectOrders} where id = :id`, { id })
  return row && asOrder(row)
}

/** An order that the caller has placed. */
export function boughtOrder(call: Call<User>, id: number): Order {
  const order = findOrder(call, id)
  // A missing order leaves undefined here, which differs from the caller's id, so an unknown order
  // and somebody else's get the same answer.
  if (order?.buyerId !== call.user.id) throw notFound()
  return order
}

/** An order of the caller's shop. */
export function soldOrder(call: Call<User>, id: number): Order {
  const order = findOrder(call, id)
  if (order?.dealerId !== call.user.dealerId) throw notFound()
  return order
}

/**
 * The time of placing is left out because it is set once, and the order number is built from it.
 */
type Step = Exclude<keyof OrderTimeline, 'createdAt'>

/** Moves an order on, and notes the time of the step that it has taken with that. What it waited for has come. */
export function moveOrder(backend: Backend, { id }: Order, status: OrderStatus, step?: Step): void {
  // Read once, so lastProgressAt and the time of the step are exactly equal.
  const now = timeFromNow(backend)
  // Both deadlines are cleared with every move, so a caller whose new status waits for something
  // has to write its deadline after this call. Without a step, no step time is touched. Only the
  // row changes: an Order already in memory keeps its old status until it is loaded again.
  backend.db.update('orders', id, {
    status,
    lastProgressAt: now,
    endsAt: '',
    completesAt: '',
    ...(step && { [step]: now }),
  })
}

export interface OrderLine {
  id: number
  orderId: number
  itemType: OrderItem['itemType']
  itemId: number
  title: Texts
  unitPrice: number
  quantity: number
}

/**
 * Sorting by id returns the lines in the order in which they were added.
 */
export const orderLines = ({ db }: Backend, orderId: number): OrderLine[] =>
  db
    .all<OrderLine & { title: string }>(
      'select * from orderLines where orderId = :orderId order by id',
      { orderId },
    )
    .map((line) => ({ ...line, title: JSON.parse(line.title) }))

/**
 * A new line counts towards the amount the next time the order is read; an Order loaded earlier
 * keeps the old sum.
 */
export const addLine = ({ db }: Backend, line: Omit<OrderLine, 'id'>): number =>
  db.insert('orderLines', line)

/**
 * Every type other than 'service' counts as a vehicle order, including any type added later.
 */
export const isVehicleOrder = ({ orderType }: Pick<Order, 'orderType'>) => orderType !== 'service'

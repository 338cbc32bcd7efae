/*
 * Reads lists of orders: a page for a buyer or a dealer, and the unfinished orders of given
 * accounts. Both build on selectOrders, so their rows carry the computed amount. The page turns
 * its rows into orders and hands them to the caller's record function.
 */
import type { AccountCancelBlocker } from '../../src/api/account'
import type { BuyerOrderQuery, DealerOrderQuery } from '../../src/api/orders'
import { hasSigned } from '../contracts/documents'
import { fitsGiven, MOST_ROWS, selectPage } from '../core/paging'
import type { Call } from '../core/route'
import { asOrder, selectOrders, type Order, type OrderRow } from './order'
import { statusName } from './statuses'

/**
 * SQL for each filter, under the name its value has in the query. The commas around both sides of
 * orderType make whole names match: 'service,x' becomes ',service,x,', which contains ',service,'
 * but not ',serv,'. Dates compare as text on the first ten characters, and both end days are
 * included.
 */
const conditions = {
  buyerId: 'buyerId = :buyerId',
  dealerId: 'dealerId = :dealerId',
  status: 'status = :status',
  orderType: "instr(',' || :orderType || ',', ',' || orderType || ',')",
  payStatus:
    'exists (select 1 from payments where orderId = orders.id and payments.status = :payStatus)',
  // A title has a text for each language.
  keyword: `(instr(lower(orderNo), lower(:keyword))
    or exists (select 1 from json_each(title) where instr(lower(value), lower(:keyword))))`,
  startDate: 'substr(createdAt, 1, 10) >= :startDate',
  endDate: 'substr(createdAt, 1, 10) <= :endDate',
}

/** The orders of a buyer or of a dealer that fit a query, newest first. */
export function listOrders<Item>(
  call: Call,
  owner: Pick<Order, 'buyerId'> | Pick<Order, 'dealerId'>,
  query: BuyerOrderQuery & DealerOrderQuery,
  record: (call: Call, order: Order) => Item,
) {
  // The owner is spread last, so nothing in the query can replace it. With buyerUserId 7 and the
  // owner { dealerId: 3 }, the conditions get buyerId 7 and dealerId 3.
  const wanted = { ...query, buyerId: query.buyerUserId, ...owner }
  const page = selectPage<OrderRow>(
    call,
    `${selectOrders} where true ${fitsGiven(conditions, wanted)} order by id desc`,
    wanted,
    query,
  )
  return { ...page, list: page.list.map((row) => record(call, asOrder(row))) }
}

/** Unfinished orders of these accounts, bought or sold. Of too many, the bought ones: only these keep staff from leaving. */
export function openOrders(call: Call, userIds: number[]): AccountCancelBlocker[] {
  const { db, lang, user } = call
  // The inner query picks which orders count, bought ones first, before its limit cuts; the outer
  // one sorts by id again. An order whose buyer and seller are both among the accounts comes back
  // twice, once for each member.
  const rows = db.all<OrderRow & { memberId: number; memberName: string }>(
    `select listed.*, users.id as memberId, users.nickname as memberName
     from (${selectOrders}) as listed join users on users.id in (buyerId, sellerId)
     where users.id in (select value from json_each(:userIds)) and listed.id in (
       select orders.id from orders join json_each(:userIds) as own on own.value in (buyerId, sellerId)
       where status not in ('COMPLETED', 'CANCELLED')
       order by own.value = buyerId desc, orders.id desc limit :most)
     order by listed.id desc`,
    { userIds, most: MOST_ROWS },
  )
  // The role is seen from the member in the row: 'seller' is the caller, 'store' a colleague. The
  // amount is turned into CNY at the order's own rate, so 1000 at 0.08 gives 80.
  return rows.map((row) => ({
    orderId: row.id,
    orderNo: row.orderNo,
    status: row.status,
    statusText: statusName(
      row,
      row.memberId === row.buyerId ? 'buyer' : 'dealer',
      hasSigned(call, row.id, 'buyer'),
    )[lang],
    role: row.memberId === row.buyerId ? 'buyer' : row.memberId === user?.id ? 'seller' : 'store',
    amount: Math.round(row.amount * row.exchangeRate),
    memberUserId: row.memberId,
    memberName: row.memberName,
  }))
}

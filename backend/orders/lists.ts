import type { AccountCancelBlocker } from '../../src/api/account'
import type { BuyerOrderQuery, DealerOrderQuery } from '../../src/api/orders'
import { selectPage } from '../core/paging'
import type { Call } from '../core/route'
import { asOrder, selectOrders, type Order, type OrderRow } from './order'
import { statusName } from './statuses'

/** The orders of a buyer or of a dealer that fit a query, newest first. */
export function listOrders<Item>(
  call: Call,
  owner: Pick<Order, 'buyerId'> | Pick<Order, 'dealerId'>,
  query: BuyerOrderQuery & DealerOrderQuery,
  record: (call: Call, order: Order) => Item,
) {
  const page = selectPage<OrderRow>(
    call,
    `${selectOrders}
     where (:buyerId is null or buyerId = :buyerId)
       and (:dealerId is null or dealerId = :dealerId)
       and (:status is null or status = :status)
       and (:orderType is null or instr(',' || :orderType || ',', ',' || orderType || ','))
       and (:payStatus is null
         or exists (select 1 from payments where orderId = orders.id and payments.status = :payStatus))
       and (:keyword is null or instr(lower(orderNo || title), lower(:keyword)))
       and (:startDate is null or substr(createdAt, 1, 10) >= :startDate)
       and (:endDate is null or substr(createdAt, 1, 10) <= :endDate)
     order by id desc`,
    { ...query, buyerId: query.buyerUserId, ...owner },
    query,
  )
  return { ...page, list: page.list.map((row) => record(call, asOrder(row))) }
}

/** Unfinished orders of these accounts, bought or sold. */
export function openOrders(call: Call, userIds: number[]): AccountCancelBlocker[] {
  const { db, lang, user } = call
  const rows = db.all<OrderRow & { memberId: number; memberName: string }>(
    `select listed.*, users.id as memberId, users.nickname as memberName
     from (${selectOrders}) as listed join users on users.id in (buyerId, sellerId)
     where listed.status not in ('COMPLETED', 'CANCELLED')
       and users.id in (select value from json_each(:userIds))
     order by listed.id desc`,
    { userIds },
  )
  return rows.map((row) => ({
    orderId: row.id,
    orderNo: row.orderNo,
    status: row.status,
    statusText: statusName(row, row.memberId === row.buyerId ? 'buyer' : 'dealer')[lang],
    role: row.memberId === row.buyerId ? 'buyer' : row.memberId === user?.id ? 'seller' : 'store',
    amount: Math.round(row.amount * row.exchangeRate),
    memberUserId: row.memberId,
    memberName: row.memberName,
  }))
}

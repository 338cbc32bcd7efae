/*
 * Holds the expected view of each known status in one table per role, and runs
 * `buildOrderStatusView` against both for two kinds of car, a service and an order without a type.
 * Labels are compared as English texts looked up by key, the other fields as exact values. The
 * signed contract and an unknown status lie outside the tables and have tests of their own.
 */
import { describe, expect, test } from 'vitest'
import type { OrderRole, OrderStatus } from '@/api/order-status'
import messages from '@/locale/messages/en.json'
import { buildOrderStatusView, type OrderTone } from './order-status-view'

/**
 * Label, tone, and what the side may do for a vehicle and, where that differs, for a service: the action that the status
 * asks for stands first, '-' when there is none.
 */
type Table = Record<OrderStatus, [text: string, tone: OrderTone, vehicle: string, service?: string]>

/**
 * `Table` is keyed by `OrderStatus`, so a status added to that type does not compile until it has
 * a row here and in `MERCHANT`.
 */
const BUYER: Table = {
  PENDING_PAYMENT: ['Awaiting contract', 'todo', '- cancelOrder contact', 'pay cancelOrder'],
  PENDING_CONTRACT: [
    'Contract to sign',
    'todo',
    'sign cancelOrder contact contract',
    'sign cancelOrder',
  ],
  PENDING_CONTRACT_REVIEW: ['Awaiting platform confirmation', 'active', '- contact contract', '-'],
  PAYMENT_REVIEW: [
    'Awaiting payment confirmation',
    'active',
    'payment contact contract',
    'payment',
  ],
  PAID: ['Awaiting shipment', 'active', '- contact contract', '-'],
  PAID_OUT: ['Awaiting dispatch', 'active', '- contact contract', '-'],
  SHIPPED: ['Awaiting delivery', 'active', 'tracking contact contract', 'tracking'],
  DELIVERED: [
    'Confirm receipt',
    'todo',
    'confirmDelivery contact tracking contract',
    'confirmDelivery tracking',
  ],
  COMPLETED: ['Completed', 'closed', '- contact contract', '-'],
  CANCELLED: ['Cancelled', 'closed', '-'],
  DISPUTED: ['Refund / after-sales', 'todo', 'aftersale contact contract', 'aftersale'],
}
/**
 * A dealer can always open the order, so no row starts with '-': where the status asks for nothing
 * special, `detail` is the primary action. Otherwise it moves to the end, as in DISPUTED.
 */
const MERCHANT: Table = {
  PENDING_PAYMENT: [
    'Awaiting your contract',
    'active',
    'confirmVehicle contact cancelOrder detail',
    'detail contact cancelOrder',
  ],
  PENDING_CONTRACT: ['Awaiting buyer signature', 'active', 'detail contact cancelOrder'],
  PENDING_CONTRACT_REVIEW: ['Awaiting platform confirmation', 'active', 'detail contact'],
  PAYMENT_REVIEW: ['Awaiting payment confirmation', 'active', 'detail contact'],
  PAID: ['Awaiting shipment', 'todo', 'detail contact'],
  PAID_OUT: ['Awaiting dispatch', 'todo', 'detail contact'],
  SHIPPED: ['Shipped', 'active', 'detail contact'],
  DELIVERED: ['Delivered', 'active', 'detail contact'],
  COMPLETED: ['Completed', 'closed', 'detail contact'],
  CANCELLED: ['Cancelled', 'closed', 'detail'],
  DISPUTED: ['After-sales in progress', 'todo', 'aftersale contact detail'],
}

/** Nobody ships a service. */
const OF_SERVICES: Record<OrderRole, Record<string, string>> = {
  buyer: { PENDING_PAYMENT: 'Awaiting payment', PAID: 'Service in progress' },
  merchant: {
    PENDING_PAYMENT: 'Awaiting payment',
    PAID: 'Service in progress',
    DELIVERED: 'Service done',
  },
}

/**
 * A key that is not in the messages gives undefined, which equals no expected text, so a missing
 * translation fails the test too.
 */
const label = (key: string) => (messages as Record<string, string>)[key]

describe.each<[OrderRole, Table]>([
  ['buyer', BUYER],
  ['merchant', MERCHANT],
])('for the %s', (role, table) => {
  // Rows without a fourth entry expect the same actions for a service as for a vehicle.
  test.each(Object.entries(table))('%s', (status, [text, tone, vehicle, service = vehicle]) => {
    // An empty type gets the actions of a service but the general label: a buyer's PENDING_PAYMENT
    // then offers `pay` under "Awaiting contract", since the service labels need a type that is
    // given.
    for (const [orderType, actions, labelText] of [
      ['used_car', vehicle, text],
      ['new_car', vehicle, text],
      ['service', service, OF_SERVICES[role][status] ?? text],
      ['', service, text],
    ] as const) {
      // 'pay cancelOrder' splits into the primary `pay` and the extra `cancelOrder`; a lone '-'
      // leaves no extras, hence an empty list.
      const [primary, ...extra] = actions.split(' ')
      const { labelKey, ...view } = buildOrderStatusView(status, role, orderType)
      expect(label(labelKey)).toBe(labelText)
      // The primary action must be repeated at the head of `actions`, whereas '-' stands for an
      // empty `primaryKey` and adds nothing to the list.
      expect(view).toEqual(
        primary === '-'
          ? { tone, primaryKey: '', actions: extra }
          : { tone, primaryKey: primary, actions: [primary, ...extra] },
      )
    }
  })
})

test('once the buyer has signed, the dealer is asked to, and the buyer reads so', () => {
  // `toMatchObject` compares just the fields named here, so the buyer's actions are left open.
  expect(buildOrderStatusView('PENDING_CONTRACT', 'buyer', 'used_car', true)).toMatchObject({
    labelKey: 'enum.orderBuyer.PENDING_CONTRACT_signed',
    tone: 'active',
    primaryKey: '',
  })
  expect(buildOrderStatusView('PENDING_CONTRACT', 'merchant', 'used_car', true)).toEqual({
    labelKey: 'enum.orderMerchant.PENDING_CONTRACT_signed',
    tone: 'todo',
    primaryKey: 'sign',
    actions: ['sign', 'contact', 'cancelOrder', 'detail'],
  })
})

test('a status that the app does not know is one in progress', () => {
  // Both roles share label and tone, as these come from the default branches. The role still
  // decides the actions: a dealer keeps `detail` and `contact`, a buyer without an order type gets
  // none.
  const unknown = { labelKey: 'enum.order.LOST', tone: 'active' }
  expect(buildOrderStatusView('LOST', 'buyer')).toEqual({ ...unknown, primaryKey: '', actions: [] })
  expect(buildOrderStatusView('LOST', 'merchant')).toEqual({
    ...unknown,
    primaryKey: 'detail',
    actions: ['detail', 'contact'],
  })
})

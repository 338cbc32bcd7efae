import { describe, expect, test } from 'vitest'
import type { OrderRole } from '@/api/order-status'
import messages from '@/locale/messages/en.json'
import { buildOrderStatusView } from './order-status-view'

// Status, label, tone, and what the side may do for a vehicle and for a service; the action that
// the status asks for stands first, '-' when there is none.
const BUYER = `
PENDING_PAYMENT          Awaiting contract               todo    - cancelOrder contact                      | pay cancelOrder
PENDING_CONTRACT         Contract to sign                todo    sign cancelOrder contact contract          | sign cancelOrder
PENDING_CONTRACT_REVIEW  Awaiting platform confirmation  active  - contact contract                         | -
PAYMENT_REVIEW           Awaiting payment confirmation   active  payment contact contract                   | payment
PAID                     Awaiting shipment               active  - contact contract                         | -
PAID_OUT                 Awaiting dispatch               active  - contact contract                         | -
SHIPPED                  Awaiting delivery               active  tracking contact contract                  | tracking
DELIVERED                Confirm receipt                 todo    confirmDelivery contact tracking contract  | confirmDelivery tracking
COMPLETED                Completed                       closed  - contact contract                         | -
CANCELLED                Cancelled                       closed  -                                          | -
DISPUTED                 Refund / after-sales            todo    aftersale contact contract                 | aftersale
`
const MERCHANT = `
PENDING_PAYMENT          Awaiting your contract          active  confirmVehicle contact cancelOrder detail  | detail contact cancelOrder
PENDING_CONTRACT         Awaiting buyer signature        active  detail contact cancelOrder                 | detail contact cancelOrder
PENDING_CONTRACT_REVIEW  Awaiting platform confirmation  active  detail contact                             | detail contact
PAYMENT_REVIEW           Awaiting payment confirmation   active  detail contact                             | detail contact
PAID                     Awaiting shipment               todo    detail contact                             | detail contact
PAID_OUT                 Awaiting dispatch               todo    detail contact                             | detail contact
SHIPPED                  Shipped                         active  detail contact                             | detail contact
DELIVERED                Delivered                       active  detail contact                             | detail contact
COMPLETED                Completed                       closed  detail contact                             | detail contact
CANCELLED                Cancelled                       closed  detail                                     | detail
DISPUTED                 After-sales in progress         todo    aftersale contact detail                   | aftersale contact detail
`

const label = (key: string) => (messages as Record<string, string>)[key]

function readTable(table: string) {
  return table
    .trim()
    .split('\n')
    .map((line) => {
      const [status = '', text, tone, ...actions] = line.split(/\s*\|\s*|\s{2,}/)
      const [vehicle = [], service = []] = actions.map((keys) => keys.split(' '))
      return { status, text, tone, vehicle, service }
    })
}

describe.each<[OrderRole, string]>([
  ['buyer', BUYER],
  ['merchant', MERCHANT],
])('for the %s', (role, table) => {
  test.each(readTable(table))('$status', ({ status, text, tone, vehicle, service }) => {
    const isUnpaid = status === 'PENDING_PAYMENT'
    for (const [orderType, [primary, ...extra], labelText] of [
      ['used_car', vehicle, text],
      ['new_car', vehicle, text],
      ['service', service, isUnpaid ? 'Awaiting payment' : text],
      ['', service, text],
    ] as const) {
      const { labelKey, ...view } = buildOrderStatusView(status, role, orderType)
      expect(label(labelKey)).toBe(labelText)
      expect(view).toEqual(
        primary === '-'
          ? { tone, primaryKey: '', actions: extra }
          : { tone, primaryKey: primary, actions: [primary, ...extra] },
      )
    }
  })
})

test('once the buyer has signed, the dealer is asked to, and the buyer reads so', () => {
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
  const unknown = { labelKey: 'enum.order.LOST', tone: 'active' }
  expect(buildOrderStatusView('LOST', 'buyer')).toEqual({ ...unknown, primaryKey: '', actions: [] })
  expect(buildOrderStatusView('LOST', 'merchant')).toEqual({
    ...unknown,
    primaryKey: 'detail',
    actions: ['detail', 'contact'],
  })
})

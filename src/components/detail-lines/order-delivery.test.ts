/*
 * Checks the receiver line for a name in Latin and one in Arabic script.
 */
import { expect, test } from 'vitest'
import { BuyerOrderDetail } from '@/api/orders'
import { fillHoles } from '@/utils/record'
import { orderDeliveryValues } from './order-delivery'

test('a number can be dialled as it stands, whoever it belongs to', () => {
  const receiverOf = (consignee: string) => {
    const address = { consignee, phone: '+971 501234567' }
    return orderDeliveryValues(fillHoles({ address }, BuyerOrderDetail)).receiver
  }
  expect(receiverOf('Omar Haddad')).toMatch(/^Omar Haddad.+· \+971.501234567$/)
  // Isolates U+2066 and U+2069 enclose the number here; the unescaped dot matches its no-break
  // space.
  expect(receiverOf('عمر حداد')).toMatch(/^عمر حداد.+· \u2066\+971.501234567\u2069$/)
})

/*
 * Checks the sentence that tells when an order ends by itself, in each supported language. Every
 * case goes through `inAll`, which switches the locale, builds a full order from a few fields and
 * collects the texts in the order of `SUPPORTED_LOCALES`.
 */
import { expect, test } from 'vitest'
import { BuyerOrderDetail } from '@/api/orders'
import { setLocale, SUPPORTED_LOCALES } from '@/locale/locale'
import { NO_BREAK_SPACE } from '@/utils/number-format'
import { fillHoles } from '@/utils/record'
import { lastDayText } from './last-day'

const TIME = '2026-11-15T11:00:00Z'

async function inAll(order: object): Promise<string[]> {
  const texts: string[] = []
  for (const locale of SUPPORTED_LOCALES) {
    // The locale has to be in place first, since `lastDayText` reads it when called, for the
    // sentence as well as the date.
    await setLocale(locale)
    const text = lastDayText(fillHoles(order, BuyerOrderDetail))
    // Dates are joined with no-break spaces; plain ones keep the expected texts readable.
    texts.push(text.replaceAll(NO_BREAK_SPACE, ' '))
  }
  return texts
}

test('an order names the day on which it ends by itself', async () => {
  // The order itself has no `endsAt` here, so the date is taken from its payment.
  expect(await inAll({ status: 'PAYMENT_REVIEW', paymentOrder: { endsAt: TIME } })).toEqual([
    '若未收到付款凭证，订单将于 11 月 15 日取消',
    'Without a receipt, the order will be cancelled on November 15',
    'Если чек не поступит, 15 ноября заказ будет отменён',
  ])
  expect(await inAll({ status: 'PENDING_CONTRACT', endsAt: TIME })).toEqual([
    '若双方未完成合同签署，订单将于 11 月 15 日取消',
    'Unless both sides have signed, the order will be cancelled on November 15',
    'Если договор не подпишут обе стороны, 15 ноября заказ будет отменён',
  ])
  // `completesAt` is looked at before the payment, so an empty payment order does not matter.
  expect(await inAll({ status: 'DELIVERED', completesAt: TIME, paymentOrder: {} })).toEqual([
    '若买家未确认，订单将于 11 月 15 日自动完成',
    'Without the buyer’s confirmation, the order will be completed on November 15',
    'Без подтверждения покупателя заказ завершится 15 ноября',
  ])
  // It has done so by now, or goes on after a complaint.
  for (const status of ['COMPLETED', 'DISPUTED'])
    expect(await inAll({ status, completesAt: TIME })).toEqual(['', '', ''])
})

/*
 * Checks the pure functions behind the payment sheet: the notice chosen from channel, status and
 * rejection reason, and the rows a buyer copies into a bank form. Records are filled up from
 * partial ones, so each case names only the fields that matter to it.
 */
import { beforeAll, expect, test } from 'vitest'
import { PayeeBankAccount, PaymentOrder } from '@/api/payments'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { buildPayBankRows, paymentNotice } from './payment-view'

beforeAll(() => setLocale('en'))

const CANCELLED = 'This order was cancelled. If you have already sent money, please contact support'
const REASON = 'the amount cannot be read'

// Status goes before channel: a voided PayPal payment gets the cancellation text, not the hint to
// pay. Only a rejection with a reason is a warning.
test.each([
  ['bank_transfer', 'PENDING', '', '', false],
  ['bank_transfer', 'REVIEW', '', '', false],
  ['bank_transfer', 'REJECTED', REASON, `Rejection reason: ${REASON}`, true],
  ['bank_transfer', 'REJECTED', '', 'You can upload the receipt again', false],
  ['paypal', 'PENDING', '', 'Tap the button below to pay', false],
  ['paypal', 'VOIDED', '', CANCELLED, false],
  ['bank_transfer', 'PAID', '', 'This payment order is closed — no further action needed', false],
] as const)('%s, %s, "%s": "%s"', (channel, status, rejectReason, text, isWarning) => {
  const payment = fillHoles({ channel, status, rejectReason }, PaymentOrder)
  expect(paymentNotice(payment)).toEqual({ text, isWarning })
})

test('a transfer has the names of its language, or the Chinese ones, and no empty rows', () => {
  const rowsOf = (bank: Partial<PayeeBankAccount>, locale: 'zh' | 'en' | 'ru' = 'en') =>
    buildPayBankRows(fillHoles({ ...bank }, PayeeBankAccount), locale, '$120', 'VP1').map(
      ({ key, value }) => `${key}: ${value}`,
    )
  const bank = {
    beneficiaryNameZh: '唯墨',
    companyNameZh: '唯墨公司',
    companyNameEn: 'Velmor Ltd.',
    bankNameZh: '银行',
    bankNameRu: 'Банк',
    accountNo: '5710',
    bankCode: '571',
  }
  const rest = ['account: 5710', 'swift: 571', 'amount: $120', 'remark: VP1']
  // The Chinese beneficiary wins over the English company name, as the company is asked for only
  // when no beneficiary name is found. With no SWIFT code given, the bank code 571 fills that row.
  expect(rowsOf(bank)).toEqual(['payee: 唯墨', 'bank: 银行', ...rest])
  expect(rowsOf(bank, 'ru')).toEqual(['payee: 唯墨', 'bank: Банк', ...rest])
  expect(rowsOf({ ...bank, beneficiaryNameZh: '', bankCode: '', swiftCode: 'VLMR' })).toEqual([
    'payee: Velmor Ltd.',
    'bank: 银行',
    'account: 5710',
    'swift: VLMR',
    'amount: $120',
    'remark: VP1',
  ])
  // Without an account even the amount and the remark are left out.
  expect(buildPayBankRows(null, 'en', '$120', 'VP1')).toEqual([])
})

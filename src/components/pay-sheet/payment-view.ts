import type { PayeeBankAccount, PaymentOrder, PaymentStatus } from '@/api/payments'
import { LOCALE_EN, LOCALE_RU, translate, type Locale, type MessageKey } from '@/locale/locale'
import {
  PAYMENT_CONFIRMATION_MANUAL,
  paymentMethodConfirmation,
} from '../payment-methods/payment-methods'
import { buildValueRows, type ValueRow, type ValueRowDef } from '../value-row/value-rows'

/** A payment with the account to which its buyer transfers. */
export interface PaymentView extends PaymentOrder {
  /** Null when the platform has none for the currency, undefined when it could not be asked for. */
  bank: PayeeBankAccount | null | undefined
}

export const PAYMENT_STATUS_LABEL_KEYS: Partial<Record<string, MessageKey>> = {
  PENDING: 'buyerOrderPayment.statusPENDING',
  PAYING: 'buyerOrderPayment.statusPAYING',
  REVIEW: 'buyerOrderPayment.statusREVIEW',
  REJECTED: 'buyerOrderPayment.statusREJECTED',
  PAID: 'buyerOrderPayment.statusPAID',
  FAILED: 'buyerOrderPayment.statusFAILED',
  VOIDED: 'buyerOrderPayment.statusVOIDED',
}

const STATUS_TONES: Partial<Record<PaymentStatus, string>> = {
  PENDING: 'todo',
  PAYING: 'active',
  REVIEW: 'active',
  REJECTED: 'todo',
  PAID: 'success',
}

export const paymentStatusTone = (status: PaymentStatus): string => STATUS_TONES[status] ?? 'closed'

export const isManualPayment = ({ channel }: PaymentOrder): boolean =>
  paymentMethodConfirmation(channel) === PAYMENT_CONFIRMATION_MANUAL

/** Nothing can happen to it any more. */
export const isPaymentClosed = ({ status }: PaymentOrder): boolean =>
  status === 'PAID' || status === 'VOIDED'

/** What the buyer must know before all else; "" when there is nothing. */
export function paymentNotice(payment: PaymentOrder): { text: string; isWarning: boolean } {
  const { status, rejectReason } = payment
  const notice = (text: string, isWarning = false) => ({ text, isWarning })
  if (status === 'REJECTED')
    return rejectReason
      ? notice(translate('buyerOrderPayment.rejectReason', [rejectReason]), true)
      : notice(translate('buyerOrderPayment.rejectedHint'))
  if (status === 'VOIDED') return notice(translate('buyerOrderDetail.sub.CANCELLED_payment'))
  if (isPaymentClosed(payment)) return notice(translate('buyerOrderPayment.terminalTip'))
  return notice(isManualPayment(payment) ? '' : translate('buyerOrderPayment.payNote'))
}

export const BANK_ROW_DEFS = [
  { key: 'payee', labelKey: 'buyerOrderPayment.bankPayee' },
  { key: 'bank', labelKey: 'buyerOrderPayment.bankName' },
  { key: 'account', labelKey: 'buyerOrderPayment.bankAccount' },
  { key: 'swift', labelKey: 'buyerOrderPayment.bankSwift' },
  { key: 'amount', labelKey: 'buyerOrderPayment.bankAmount', strong: true },
  { key: 'remark', labelKey: 'buyerOrderPayment.bankRemark' },
] as const satisfies readonly ValueRowDef[]

type BankRowKey = (typeof BANK_ROW_DEFS)[number]['key']

/** A name of a bank account comes in three languages, the last two of which may be missing. */
type BankName = 'beneficiaryName' | 'companyName' | 'bankName'

export function localizedBankText(bank: PayeeBankAccount, name: BankName, locale: Locale): string {
  const inLocale =
    locale === LOCALE_EN ? bank[`${name}En`] : locale === LOCALE_RU ? bank[`${name}Ru`] : ''
  return inLocale || bank[`${name}Zh`]
}

/** What a buyer types into the form of a bank, each value to be copied. */
export function buildPayBankRows(
  bank: PaymentView['bank'],
  locale: Locale,
  amountText: string,
  paymentNo: string,
): ValueRow<BankRowKey>[] {
  if (!bank) return []
  return buildValueRows(BANK_ROW_DEFS, {
    payee:
      localizedBankText(bank, 'beneficiaryName', locale) ||
      localizedBankText(bank, 'companyName', locale),
    bank: localizedBankText(bank, 'bankName', locale),
    account: bank.accountNo,
    swift: bank.swiftCode || bank.bankCode,
    amount: amountText,
    remark: paymentNo,
  })
}

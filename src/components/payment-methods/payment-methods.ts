import type { MessageKey } from '@/locale/locale'

/** A person confirms the payment after a receipt. */
export const PAYMENT_CONFIRMATION_MANUAL = 'manual'
export const PAYMENT_CONFIRMATION_AUTO = 'auto'

/** A way to pay that this version of the app knows. */
export interface PaymentMethodDef {
  /** The code of the payment channel. */
  key: string
  titleKey: MessageKey
  descKey: MessageKey
  /** One of the app's own icons. */
  icon: string
  confirmation: typeof PAYMENT_CONFIRMATION_MANUAL | typeof PAYMENT_CONFIRMATION_AUTO
}

export const PAYMENT_METHODS: readonly PaymentMethodDef[] = [
  {
    key: 'bank_transfer',
    titleKey: 'buyerOrderPayment.methodBankTransfer',
    descKey: 'buyerOrderPayment.methodBankTransferDesc',
    icon: 'bank',
    confirmation: PAYMENT_CONFIRMATION_MANUAL,
  },
  {
    key: 'alipay_intl',
    titleKey: 'buyerOrderPayment.methodAlipayIntl',
    descKey: 'buyerOrderPayment.methodAlipayIntlDesc',
    icon: 'credit',
    confirmation: PAYMENT_CONFIRMATION_AUTO,
  },
  {
    key: 'paypal',
    titleKey: 'buyerOrderPayment.methodPaypal',
    descKey: 'buyerOrderPayment.methodPaypalDesc',
    icon: 'wallet',
    confirmation: PAYMENT_CONFIRMATION_AUTO,
  },
]

export const findPaymentMethod = (channel: string): PaymentMethodDef | undefined =>
  PAYMENT_METHODS.find(({ key }) => key === channel)

/** What a payment channel is called; the empty key for one that is not known. */
export const paymentMethodTitleKey = (channel: string): MessageKey =>
  findPaymentMethod(channel)?.titleKey ?? ''

/** How a payment is confirmed; "" for a channel that is not known. */
export const paymentMethodConfirmation = (channel: string): PaymentMethodDef['confirmation'] | '' =>
  findPaymentMethod(channel)?.confirmation ?? ''

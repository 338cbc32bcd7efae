/*
 * Lists the orders with which the sample world starts, as short seeds that hold no dates and no
 * ids. In sample.ts each seed is placed through the checkout, from the top down, and storyOf works
 * out its dates from status and daysAgo. The sequence matters: newestSampleGoesOn takes the length
 * of ORDERS for the id of the last one. A new seed therefore belongs where its age puts it, and
 * the last should stay one in PENDING_PAYMENT, or no newcomer sees an order go on.
 */
import type { OrderStatus } from '../../src/api/order-status'
import type { PaymentStatus } from '../../src/api/payments'
import type { CurrencyCode } from '../platform/currencies'

export interface OrderSeed {
  /** E-mail address, or the name of a simulated buyer. */
  buyer: string
  /** A used car, or else a service of a dealer, the first when it is not said which. */
  car?: number
  /**
   * The id of the dealer. A seed without a car needs it, as the service is looked up among those
   * of this dealer.
   */
  serviceOf?: number
  /**
   * Counts from 1 through the dealer's services by id: 2 takes the second. It must not exceed
   * their number.
   */
  service?: number
  /**
   * One when it is missing.
   */
  quantity?: number
  /**
   * Also decides how far the order got: CANCELLED stands for one that left the road at
   * PENDING_CONTRACT, DISPUTED for one that left it at DELIVERED.
   */
  status: OrderStatus
  /** Where the status alone does not tell it. */
  payment?: PaymentStatus
  /**
   * Age of the order, in days or parts of them. It must not be less than the day of its last step
   * in STEPS, else that step would lie in the future: PAID comes on day 2.5, so an order 7 days
   * old was paid 4.5 days ago.
   */
  daysAgo: number
  currency: CurrencyCode
  /**
   * Read for cars only: such an order gets no freight, no port of departure and no tracking.
   */
  isOffline?: boolean
  remark?: string
}

/**
 * Has to equal the e-mail address of an account with a default address, since the lookup in place
 * relies on finding one.
 */
const alexey = 'alexey@example.com'

/** What the buyer of each disputed order has written. */
export const COMPLAINT = 'На заднем бампере царапина, которой нет на фотографиях.'

// prettier-ignore
/** Orders that the sample accounts find when they first sign in, oldest first: one at least in every status. */
export const ORDERS: OrderSeed[] = [
  { buyer: alexey, car: 1101, status: 'COMPLETED', daysAgo: 402, currency: 'USD' },
  { buyer: alexey, serviceOf: 1, status: 'COMPLETED', daysAgo: 371, currency: 'USD' },
  { buyer: alexey, car: 1100, status: 'COMPLETED', daysAgo: 344, currency: 'RUB' },
  { buyer: alexey, car: 1099, status: 'COMPLETED', daysAgo: 318, currency: 'RUB', isOffline: true },
  { buyer: alexey, car: 1017, status: 'CANCELLED', daysAgo: 290, currency: 'USD' },
  { buyer: alexey, serviceOf: 1, service: 2, status: 'COMPLETED', daysAgo: 263, currency: 'EUR' },
  { buyer: alexey, car: 1098, status: 'COMPLETED', daysAgo: 231, currency: 'RUB' },
  { buyer: alexey, car: 1097, status: 'COMPLETED', daysAgo: 204, currency: 'USD' },
  { buyer: alexey, serviceOf: 1, service: 3, quantity: 3, status: 'COMPLETED', daysAgo: 176, currency: 'RUB' },
  { buyer: alexey, car: 1096, status: 'COMPLETED', daysAgo: 151, currency: 'CNY' },
  { buyer: alexey, serviceOf: 1, service: 4, status: 'COMPLETED', daysAgo: 128, currency: 'USD' },
  { buyer: alexey, car: 1095, status: 'COMPLETED', daysAgo: 103, currency: 'RUB' },
  { buyer: 'timur@example.com', car: 1078, status: 'COMPLETED', daysAgo: 96, currency: 'USD' },
  { buyer: alexey, car: 1094, status: 'COMPLETED', daysAgo: 74, currency: 'RUB' },
  { buyer: 'liwei@example.com', car: 1079, status: 'DELIVERED', daysAgo: 52, currency: 'CNY' },
  { buyer: alexey, car: 1093, status: 'DISPUTED', daysAgo: 47, currency: 'USD' },
  { buyer: alexey, serviceOf: 1, status: 'COMPLETED', daysAgo: 46, currency: 'RUB' },
  { buyer: alexey, car: 1092, status: 'DELIVERED', daysAgo: 36, currency: 'USD', remark: 'Прошу отправить с полным баком.' },
  { buyer: alexey, car: 1091, status: 'SHIPPED', daysAgo: 19, currency: 'USD' },
  { buyer: 'omar@example.com', car: 1077, status: 'PAID', daysAgo: 16, currency: 'USD', isOffline: true },
  { buyer: 'timur@example.com', car: 1002, status: 'CANCELLED', daysAgo: 14, currency: 'USD' },
  { buyer: alexey, car: 1001, status: 'CANCELLED', daysAgo: 12, currency: 'EUR' },
  { buyer: alexey, car: 1090, status: 'PAID_OUT', daysAgo: 9, currency: 'EUR' },
  { buyer: alexey, car: 1089, status: 'PAID', daysAgo: 7, currency: 'RUB' },
  { buyer: alexey, car: 1087, status: 'PAYMENT_REVIEW', payment: 'REJECTED', daysAgo: 5, currency: 'USD' },
  { buyer: alexey, car: 1086, status: 'PENDING_CONTRACT_REVIEW', daysAgo: 3, currency: 'USD' },
  { buyer: 'omar@example.com', car: 1074, status: 'PENDING_CONTRACT', daysAgo: 2, currency: 'USD' },
  { buyer: 'Сергей Власов', car: 1088, status: 'PENDING_PAYMENT', daysAgo: 1.5, currency: 'RUB', remark: 'Нужны зимние шины, если возможно.' },
  { buyer: 'omar@example.com', car: 1038, status: 'PENDING_PAYMENT', daysAgo: 1.3, currency: 'USD' },
  { buyer: alexey, car: 1085, status: 'PENDING_CONTRACT', daysAgo: 1, currency: 'RUB' },
  { buyer: alexey, serviceOf: 1, quantity: 2, status: 'PENDING_PAYMENT', daysAgo: 0.3, currency: 'USD' },
  { buyer: alexey, car: 1084, status: 'PENDING_PAYMENT', daysAgo: 0.1, currency: 'USD', remark: 'Пришлите, пожалуйста, видео запуска двигателя.' },
]

/*
 * Gives the words that a buyer and a dealer each read for the status of an order. The general
 * table names every status for both sides, and two smaller ones hold exceptions: for services, and
 * for a contract that the buyer has already signed. statusName tries the service names first and
 * falls back to the others. The list of statuses comes from the keys of the general table, so the
 * two cannot drift apart.
 */
import type { OrderStatus } from '../../src/api/order-status'
import type { Side } from '../contracts/documents'
import { texts, type Texts } from '../core/texts'
import type { Order } from './order'

/**
 * Both sides get the same object, not copies, so a change made to one side's texts would show on
 * the other.
 */
const forBoth = (zh: string, en: string, ru: string): Record<Side, Texts> => {
  const name = texts(zh, en, ru)
  return { buyer: name, dealer: name }
}

/** What each side reads of a status in the app's lists of orders. */
const NAMES: Record<OrderStatus, Record<Side, Texts>> = {
  PENDING_PAYMENT: {
    buyer: texts('待出合同', 'Awaiting contract', 'Ждёт договора'),
    dealer: texts('待您出合同', 'Awaiting your contract', 'Нужен договор'),
  },
  PENDING_CONTRACT: {
    buyer: texts('待签合同', 'Contract to sign', 'Нужна подпись'),
    dealer: texts('待买家签署', 'Awaiting buyer signature', 'Ждёт подписи'),
  },
  PENDING_CONTRACT_REVIEW: forBoth(
    '待平台确认',
    'Awaiting platform confirmation',
    'Проверка договора',
  ),
  PAYMENT_REVIEW: forBoth('待确认收款', 'Awaiting payment confirmation', 'Оплата'),
  PAID: forBoth('待发货', 'Awaiting shipment', 'Ждёт отправки'),
  PAID_OUT: forBoth('待发运', 'Awaiting dispatch', 'Скоро отправка'),
  SHIPPED: {
    buyer: texts('待收货', 'Awaiting delivery', 'В пути'),
    dealer: texts('已发货', 'Shipped', 'Отправлен'),
  },
  DELIVERED: {
    buyer: texts('待确认收货', 'Confirm receipt', 'Подтвердите получение'),
    dealer: texts('已送达', 'Delivered', 'Доставлен'),
  },
  COMPLETED: forBoth('已完成', 'Completed', 'Завершён'),
  CANCELLED: forBoth('已取消', 'Cancelled', 'Отменён'),
  DISPUTED: {
    buyer: texts('退款/售后', 'Refund / after-sales', 'Обращение по заказу'),
    dealer: texts('售后处理中', 'After-sales in progress', 'Есть обращение'),
  },
}

/**
 * Holds just the names that differ for a service. A gap falls back to NAMES: the buyer of a
 * DELIVERED service still reads "Confirm receipt", while the dealer reads "Service done".
 */
const OF_SERVICES: Partial<Record<OrderStatus, Partial<Record<Side, Texts>>>> = {
  PENDING_PAYMENT: forBoth('待付款', 'Awaiting payment', 'Ждёт оплаты'),
  PAID: forBoth('服务中', 'Service in progress', 'Услуга выполняется'),
  DELIVERED: { dealer: texts('服务已完成', 'Service done', 'Услуга оказана') },
}

/** Of a car whose buyer has signed. */
const DEALER_SIGNS: Record<Side, Texts> = {
  buyer: texts('待车商签署', 'Awaiting dealer signature', 'Ждёт дилера'),
  dealer: texts('待您签署', 'Sign', 'Подпишите'),
}

/**
 * The status and order type come from the order, but whether the buyer has signed must be passed
 * in, and counts as no if left out.
 */
export function statusName(
  { status, orderType }: Pick<Order, 'status' | 'orderType'>,
  side: Side,
  buyerSigned = false,
): Texts {
  // Either step of the lookup may find nothing: the status may have no service name at all, or
  // none for this side.
  const ofService = orderType === 'service' ? OF_SERVICES[status]?.[side] : undefined
  if (ofService) return ofService
  // The signature matters in PENDING_CONTRACT alone. There a dealer reads "Awaiting buyer
  // signature" until buyerSigned is true, then "Sign"; in any other status the flag changes
  // nothing.
  return (status === 'PENDING_CONTRACT' && buyerSigned ? DEALER_SIGNS : NAMES[status])[side]
}

/**
 * Keys come in the order in which NAMES lists them. The cast is needed because Object.keys is
 * typed as plain strings; the Record type of NAMES makes the list complete.
 */
export const STATUSES = Object.keys(NAMES) as OrderStatus[]

import type { OrderStatus } from '../../src/api/order-status'
import { texts, type Texts } from '../core/texts'

export const STATUS_NAMES: Record<OrderStatus, Texts> = {
  PENDING_PAYMENT: texts('待处理', 'Placed', 'Оформлен'),
  PENDING_CONTRACT: texts('待签合同', 'Contract to sign', 'Договор на подпись'),
  PENDING_CONTRACT_REVIEW: texts(
    '待平台确认',
    'Awaiting platform confirmation',
    'Проверка платформой',
  ),
  PAYMENT_REVIEW: texts('待确认收款', 'Awaiting payment confirmation', 'Проверка оплаты'),
  PAID: texts('待发货', 'Awaiting shipment', 'Ожидает отправки'),
  PAID_OUT: texts('待发运', 'Awaiting dispatch', 'Готовится к отправке'),
  SHIPPED: texts('运输中', 'On the way', 'В пути'),
  DELIVERED: texts('待确认收货', 'Delivered', 'Доставлен'),
  COMPLETED: texts('已完成', 'Completed', 'Завершён'),
  CANCELLED: texts('已取消', 'Cancelled', 'Отменён'),
  DISPUTED: texts('售后处理中', 'After-sales in progress', 'Возврат в работе'),
}

export const STATUSES = Object.keys(STATUS_NAMES) as OrderStatus[]

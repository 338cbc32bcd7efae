import type { DealerOrderDetail } from '@/api/orders'
import { orderDeliveryValues } from '@/components/detail-lines/order-delivery'
import { buildValueRows } from '@/components/value-row/value-rows'

/** To whom an order goes. */
export const buildBuyerLines = (order: DealerOrderDetail) =>
  buildValueRows(
    [
      { key: 'receiver', labelKey: 'merchantOrderDetail.info.receiver' },
      { key: 'region', labelKey: 'merchantOrderDetail.info.region' },
      { key: 'address', labelKey: 'common.shippingAddress' },
      { key: 'port', labelKey: 'merchantOrderDetail.fulfillTo' },
      { key: 'company', labelKey: 'merchantOrderDetail.info.company' },
    ],
    orderDeliveryValues(order),
  )

/** How it gets there. */
export const buildFulfilLines = (order: DealerOrderDetail) =>
  buildValueRows(
    [
      { key: 'mode', labelKey: 'merchantOrderDetail.fulfillMode' },
      { key: 'from', labelKey: 'merchantOrderDetail.fulfillFrom' },
      { key: 'to', labelKey: 'merchantOrderDetail.fulfillTo' },
      { key: 'fee', labelKey: 'merchantOrderDetail.fulfillFee' },
    ],
    orderDeliveryValues(order),
  )

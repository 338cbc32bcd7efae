import type { BuyerOrderDetail } from '@/api/orders'
import { orderDeliveryValues } from '@/components/detail-lines/order-delivery'
import { buildValueRows } from '@/components/value-row/value-rows'

/** To whom an order goes, and how, in the buyer's words. */
export function buildDeliveryLines(order: BuyerOrderDetail) {
  const values = orderDeliveryValues(order)
  return buildValueRows(
    [
      { key: 'receiver', labelKey: 'buyerOrderDetail.info.receiver' },
      { key: 'region', labelKey: 'buyerOrderDetail.info.region' },
      { key: 'address', labelKey: 'common.shippingAddress' },
      { key: 'company', labelKey: 'buyerOrderDetail.info.company' },
      { key: 'port', labelKey: 'buyerOrderDetail.fulfillTo' },
      { key: 'mode', labelKey: 'buyerOrderDetail.fulfillMode' },
      { key: 'from', labelKey: 'buyerOrderDetail.fulfillFrom' },
      { key: 'to', labelKey: 'buyerOrderDetail.fulfillTo' },
      { key: 'fee', labelKey: 'buyerOrderDetail.fulfillFee' },
    ],
    // The port that the buyer has asked for is told apart only when the order goes to another one.
    { ...values, port: values.port === values.to ? '' : values.port },
  )
}

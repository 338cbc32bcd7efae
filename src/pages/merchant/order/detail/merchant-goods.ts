/*
 * Extends the shared goods block of an order with what its dealer may do about prices. Each row
 * gets its unit price and, unless it is a fee, an edit action; the total gets a quick action when
 * exactly one line is not freight. One lock, taken from the order's status and payment, disables
 * them all.
 */
import { ORDER_ROLE_MERCHANT } from '@/api/order-status'
import type { DealerOrderDetail, OrderItem } from '@/api/orders'
import { buildGoodsBlock, isFreightLine } from '@/components/detail-goods/goods-block'
import { translate } from '@/locale/locale'
import { formatMoney } from '@/utils/money-format'
import { repriceLockReason } from './reprice-lock'

/** The lines whose price is the dealer's. */
export const goodsLines = ({ items }: Pick<DealerOrderDetail, 'items'>): OrderItem[] =>
  items.filter((item) => !isFreightLine(item))

/** The lines of an order and its total, with the ways to change the prices. */
export function buildMerchantGoods(order: DealerOrderDetail) {
  const block = buildGoodsBlock(order, ORDER_ROLE_MERCHANT)
  const isLocked = repriceLockReason(order) !== ''
  // Matched to block.rows by position below, so both lists have to keep the same order.
  const unitPrices = order.items.map(({ unitPrice }) => formatMoney(unitPrice, order.currency))
  return {
    ...block,
    rows: block.rows.map((row, index) => ({
      ...row,
      subText: translate('merchantOrderDetail.itemUnitPrice', [unitPrices[index]!]),
      actionText: row.isFee ? '' : translate('merchantOrderDetail.reprice'),
      actionDisabled: isLocked,
    })),
    totalActionText:
      goodsLines(order).length === 1 ? translate('merchantOrderDetail.repriceQuick') : '',
    totalActionDisabled: isLocked,
  }
}

import type { CartLine } from '@/api/cart'
import { ORDER_TYPE_USED_CAR, type OrderType } from '@/api/order-status'
import { ORDER_UNIT_SEPARATOR } from '@/utils/page-paths'

/** What names a unit in the answers of the backend, whatever its quantity. */
export const checkoutUnitKey = ({ itemType, itemId }: CartLine): string =>
  `${itemType}${ORDER_UNIT_SEPARATOR}${itemId}`

/** Type, id and quantity, which is 1 when it is missing or none. */
function readUnit(token: string): CartLine[] {
  const [itemType = '', id = '', qty = ''] = token
    .split(ORDER_UNIT_SEPARATOR)
    .map((part) => part.trim())
  const itemId = Number.parseInt(id, 10)
  if (!itemType || !(itemId > 0)) return []
  return [
    { itemType: itemType as OrderType, itemId, qty: Math.max(Number.parseInt(qty, 10) || 1, 1) },
  ]
}

/** What the page was opened to order: a list of units, or one item by its id. */
export function parseCheckoutUnits({
  units,
  id,
  type,
}: {
  units: string
  id: number
  type: string
}): CartLine[] {
  const listed = units.split(',').flatMap(readUnit)
  if (listed.length > 0 || id <= 0) return listed
  return [{ itemType: (type || ORDER_TYPE_USED_CAR) as OrderType, itemId: id, qty: 1 }]
}

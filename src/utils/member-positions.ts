import type { MemberPosition } from '@/api/sub-accounts'
import type { MessageKey } from '@/locale/locale'

/** What somebody does in a shop. */
export const DEALER_MEMBER_POSITIONS: Readonly<Record<MemberPosition, MessageKey>> = {
  sales: 'enum.dealerShop.position.sales',
  aftersales: 'enum.dealerShop.position.aftersales',
  customer_service: 'enum.dealerShop.position.customerService',
  operations: 'enum.dealerShop.position.operations',
}

/** The name of a position; "" for one that is not known. */
export const memberPositionKey = (position: MemberPosition | ''): MessageKey =>
  (position && DEALER_MEMBER_POSITIONS[position]) || ''

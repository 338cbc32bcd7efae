/*
 * Builds two fixed lists of entries for the buyer, one for orders and one for tools, each entry
 * with its icon, label and the address it leads to. Both are made once, when the module loads, and
 * hold nothing that depends on the user.
 */
import {
  ORDER_ROLE_BUYER,
  ORDER_STATUS_PAID,
  ORDER_STATUS_PENDING_PAYMENT,
  ORDER_STATUS_SHIPPED,
  type OrderStatus,
} from '@/api/order-status'
import { orderStatusLabelKey } from '@/components/order-card/order-status-view'
import type { MessageKey } from '@/locale/locale'
import { PAGE_BUYER_ORDER_AFTERSALE, PAGE_BUYER_ORDER_LIST } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'

/**
 * For a single order status, `ordersOf` derives both label and address from that status, so the
 * two cannot drift apart; the other entries spell them out.
 */
interface MineEntry {
  key: string
  /**
   * A key and not the text, since a list made once could not follow a change of language.
   */
  labelKey: MessageKey
  icon: string
  path: string
}

/** The orders of one status. */
const ordersOf = (key: string, status: OrderStatus, icon: string): MineEntry => ({
  key,
  icon,
  labelKey: orderStatusLabelKey(status, ORDER_ROLE_BUYER),
  path: pageUrl(PAGE_BUYER_ORDER_LIST, { status }),
})

/** With icons of the app's own font. */
export const MINE_ORDER_SHORTCUTS: readonly MineEntry[] = [
  ordersOf('pay', ORDER_STATUS_PENDING_PAYMENT, 'file-text'),
  ordersOf('ship', ORDER_STATUS_PAID, 'truck'),
  ordersOf('recv', ORDER_STATUS_SHIPPED, 'package-check'),
  {
    key: 'aftersale',
    labelKey: 'buyerMine.cellAftersale',
    icon: 'headphones',
    path: pageUrl(PAGE_BUYER_ORDER_AFTERSALE, { id: 0 }),
  },
]

export const MINE_TOOLS: readonly MineEntry[] = [
  {
    key: 'search',
    labelKey: 'buyerMine.toolSearch',
    icon: 'search-line',
    path: pageUrl('/pages/buyer/vehicle/search/search'),
  },
  {
    key: 'dealer',
    labelKey: 'buyerMine.toolDealers',
    icon: 'company',
    path: pageUrl('/pages/buyer/dealer/list/list'),
  },
  {
    key: 'address',
    labelKey: 'buyerMine.toolAddress',
    icon: 'location',
    path: pageUrl('/pages/buyer/mine/address/address'),
  },
]

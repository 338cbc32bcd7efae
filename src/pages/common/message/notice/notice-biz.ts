/*
 * Turns a notice into the order, forum post or used car it refers to, and that into the texts and
 * link of a card. loadNoticeBiz picks the request from the notice's type and refId and returns a
 * union tagged by kind. buildNoticeBizView later switches on that tag without fetching anything,
 * so one loaded record can be drawn again when the language changes.
 */
import { quietly } from '@/api/error-toast'
import { fetchForumPost, type PostDetail } from '@/api/forum'
import type { Notification } from '@/api/notifications'
import { ORDER_ROLE_BUYER, ORDER_ROLE_MERCHANT, type OrderRole } from '@/api/order-status'
import {
  fetchBuyerOrder,
  fetchDealerOrder,
  type BuyerOrderDetail,
  type DealerOrderDetail,
} from '@/api/orders'
import { fetchUsedVehicle, type UsedCarDetail } from '@/api/used-cars'
import { buildOrderStatusView, type OrderTone } from '@/components/order-card/order-status-view'
import { notificationBizKind } from '@/composables/messages/notification-kind'
import { askOrderSide } from '@/composables/messages/order-side'
import { portNameOf } from '@/composables/texts/port-names'
import { translate } from '@/locale/locale'
import { formatPrice } from '@/stores/currency'
import { formatMoney } from '@/utils/money-format'
import {
  PAGE_BUYER_ORDER_DETAIL,
  PAGE_FORUM_DETAIL,
  PAGE_MERCHANT_ORDER_DETAIL,
  PAGE_USED_CAR_DETAIL,
} from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { joinNonEmpty } from '@/utils/text'

/**
 * Either side's record of an order. The role kept beside it in NoticeBiz tells which side it was
 * loaded for.
 */
type OrderRecord = BuyerOrderDetail | DealerOrderDetail

/** What a notice is about. */
export type NoticeBiz =
  | { kind: 'order'; role: OrderRole; order: OrderRecord }
  | { kind: 'post'; post: PostDetail }
  | { kind: 'vehicle'; vehicle: UsedCarDetail }

/**
 * Each loader stores the role that matches its request. orderView needs it later, because both the
 * status label and the page to open depend on the side.
 */
const loadNoticeOrder = (id: number) =>
  askOrderSide<NoticeBiz>(
    async () => ({ kind: 'order', role: ORDER_ROLE_MERCHANT, order: await fetchDealerOrder(id) }),
    async () => ({ kind: 'order', role: ORDER_ROLE_BUYER, order: await fetchBuyerOrder(id) }),
  )

/** What the notice is about; undefined when there is no such thing. */
export async function loadNoticeBiz({ type, refId }: Notification): Promise<NoticeBiz | undefined> {
  // A refId of 0 or less names no record, so it counts as "none" whatever the type says, and no
  // request is sent.
  const kind = refId > 0 ? notificationBizKind(type) : 'none'
  if (kind === 'order') return loadNoticeOrder(refId)
  if (kind === 'none') return undefined
  if (kind === 'post') {
    const post = await quietly(() => fetchForumPost(refId))
    return post ? { kind, post } : undefined
  }
  // Only the vehicle kind is left here, which lets the shorthand { kind, vehicle } fit the union.
  // A new kind needs its own branch above, or it would be looked up as a car.
  const vehicle = await quietly(() => fetchUsedVehicle(refId))
  return vehicle ? { kind, vehicle } : undefined
}

/** The card that leads to it. Empty texts are left out. */
export interface NoticeBizView {
  /** As the record holds it; undefined for what has no picture. */
  cover?: string
  title: string
  /** What else there is to say of it. */
  lines: string[]
  /**
   * Empty for a post. The two state fields are filled for orders alone.
   */
  priceText: string
  stateText: string
  stateTone: OrderTone | ''
  actionText: string
  url: string
}

/**
 * Spread first in the views of posts and cars, so that a later key can replace a default, as
 * priceText does for a car. "as const" keeps stateTone the literal '' that the view's type asks
 * for.
 */
const PLAIN = { priceText: '', stateText: '', stateTone: '' } as const

function orderView(order: BuyerOrderDetail, role: OrderRole): NoticeBizView {
  const { id, coverImage, title, orderNo, amount, currency, departurePort, arrivalPort } = order
  const { status, orderType, buyerSigned } = order
  const { labelKey, tone } = buildOrderStatusView(status, role, orderType, buyerSigned)
  const page = role === ORDER_ROLE_MERCHANT ? PAGE_MERCHANT_ORDER_DETAIL : PAGE_BUYER_ORDER_DETAIL
  // The way needs both ends. With one port missing, the chain stops at the empty value, and that
  // becomes the second entry of lines.
  const way =
    departurePort &&
    arrivalPort &&
    joinNonEmpty([departurePort, arrivalPort].map(portNameOf), ' → ')
  return {
    cover: coverImage,
    title,
    lines: [orderNo, way],
    priceText: formatMoney(amount, currency),
    stateText: translate(labelKey),
    stateTone: tone,
    actionText: translate('buyerMessageNotice.viewOrder'),
    url: pageUrl(page, { id }),
  }
}

/** Call it where the card is drawn, so that its texts follow the language. */
export function buildNoticeBizView(biz: NoticeBiz): NoticeBizView {
  if (biz.kind === 'order') return orderView(biz.order, biz.role)
  if (biz.kind === 'post') {
    const { id, title, category, replyCount } = biz.post
    const replies = translate('common.replyCount', [replyCount])
    return {
      ...PLAIN,
      title,
      lines: [joinNonEmpty([category?.name ?? '', replies], ' · ')],
      actionText: translate('buyerMessageNotice.viewPost'),
      url: pageUrl(PAGE_FORUM_DETAIL, { id }),
    }
  }
  // formatPrice gets the price alone, whereas an order's amount is formatted with the currency
  // stored in the order.
  const { id, coverImage, title, price } = biz.vehicle
  return {
    ...PLAIN,
    cover: coverImage,
    title,
    lines: [],
    priceText: formatPrice(price),
    actionText: translate('buyerMessageNotice.viewVehicle'),
    url: pageUrl(PAGE_USED_CAR_DETAIL, { id }),
  }
}

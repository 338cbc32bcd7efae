/*
 * Loads one page of things that can be attached to a message and brings cars, services and orders
 * into one row shape. `loadCardPickPage` looks up the source of a kind, which fetches with the
 * paging and the party it needs, and `toPage` turns the reply into rows with the mapper for that
 * kind. The rows hold finished texts, already translated and formatted, so they have to be loaded
 * again when the language or the currency changes.
 */
import { fetchQuickSelectVehicles, type QuickVehicleCard } from '@/api/forum'
import {
  ORDER_ROLE_BUYER,
  ORDER_ROLE_MERCHANT,
  VEHICLE_ORDER_TYPES,
  type OrderRole,
} from '@/api/order-status'
import { fetchBuyerOrders, fetchDealerOrders, type BuyerOrderListItem } from '@/api/orders'
import { fetchDealerServiceProducts, type ServiceProduct } from '@/api/service-products'
import { buildOrderStatusView } from '@/components/order-card/order-status-view'
import type { ListPaging, ListReply } from '@/composables/loading/list-pages'
import { translate } from '@/locale/locale'
import { formatPrice } from '@/stores/currency'
import { formatMoney } from '@/utils/money-format'
import { usedCarMeta } from '../vehicle-card/vehicle-card-view'

/**
 * These values are the keys of `SOURCES` here and of the texts in `use-card-pick-list`; a new kind
 * needs an entry in both.
 */
export const PICK_KIND_VEHICLE = 'vehicle'
export const PICK_KIND_SERVICE = 'service'
export const PICK_KIND_ORDER = 'order'
/** Orders that a contract can be sent for. */
export const PICK_KIND_CONTRACT = 'contract'

/** A thing that can be attached to a message. */
export interface CardPickRow {
  /**
   * Unique within one kind only: a car and an order may have the same id.
   */
  id: number
  title: string
  /** As the record holds it; it may be empty, as the other texts. */
  coverUrl: string
  metaText: string
  amountText: string
  statusText: string
  statusTone: string
}

/** The two parties of a conversation; 0 when there is none. */
export interface CardPickContext {
  /** Whose shop the orders of `PICK_KIND_ORDER` are from. */
  dealerId: number
  /** Whose orders `PICK_KIND_CONTRACT` offers. */
  buyerUserId: number
}

const ON_SALE = 1

const vehicleRow = (vehicle: QuickVehicleCard): CardPickRow => ({
  id: vehicle.id,
  title: vehicle.title,
  coverUrl: vehicle.cover,
  metaText: usedCarMeta(vehicle),
  amountText: formatPrice(vehicle.price),
  statusText: '',
  statusTone: '',
})

/**
 * Without a cover the first image is used, and without images the cover stays empty. A price of 0
 * reads as negotiable, not as free.
 */
const serviceRow = (service: ServiceProduct): CardPickRow => ({
  id: service.id,
  title: service.title,
  coverUrl: service.coverImage || (service.images[0] ?? ''),
  metaText: service.categoryName,
  amountText: service.price > 0 ? formatPrice(service.price) : translate('common.priceNegotiable'),
  statusText: '',
  statusTone: '',
})

const orderRow =
  (role: OrderRole) =>
  (order: BuyerOrderListItem): CardPickRow => {
    const { status, orderType, buyerSigned } = order
    const { labelKey, tone } = buildOrderStatusView(status, role, orderType, buyerSigned)
    return {
      id: order.id,
      title: order.title,
      coverUrl: order.coverImage,
      metaText: order.orderNo,
      amountText: formatMoney(order.amount, order.currency),
      statusText: labelKey && translate(labelKey),
      statusTone: tone,
    }
  }

/**
 * Null entries are left out before `toRow` could read their fields; the total and the other fields
 * of the reply pass through as they came.
 */
async function toPage<Item>(
  reply: Promise<ListReply<Item>>,
  toRow: (item: Item) => CardPickRow,
): Promise<ListReply<CardPickRow>> {
  const { list, ...rest } = await reply
  return { ...rest, list: list.filter((item): item is Item & {} => item !== null).map(toRow) }
}

/**
 * This endpoint has no pages, so the whole list is given as the first and last one, with its own
 * length as the total.
 */
async function quickVehicles() {
  const { list } = await fetchQuickSelectVehicles()
  return { list, total: list.length, hasMore: false }
}

const SOURCES: Record<
  string,
  (paging: ListPaging, parties: CardPickContext) => Promise<ListReply<CardPickRow>>
> = {
  [PICK_KIND_VEHICLE]: () => toPage(quickVehicles(), vehicleRow),
  [PICK_KIND_SERVICE]: (paging) =>
    toPage(fetchDealerServiceProducts({ ...paging, status: ON_SALE }), serviceRow),
  [PICK_KIND_ORDER]: (paging, { dealerId }) =>
    toPage(fetchBuyerOrders({ ...paging, dealerId }), orderRow(ORDER_ROLE_BUYER)),
  // The same orders from the merchant's side: limited to one buyer and to vehicle orders, whose
  // types go out as one text, `used_car,new_car`.
  [PICK_KIND_CONTRACT]: (paging, { buyerUserId }) => {
    const orderType = VEHICLE_ORDER_TYPES.join()
    return toPage(
      fetchDealerOrders({ ...paging, buyerUserId, orderType }),
      orderRow(ORDER_ROLE_MERCHANT),
    )
  },
}

/** One page of what can be attached; `kind` is one of `PICK_KIND_…`. */
export async function loadCardPickPage(
  kind: string,
  paging: ListPaging,
  parties: CardPickContext,
): Promise<ListReply<CardPickRow>> {
  // An unknown kind gives an empty page without any request, not an error.
  const load = SOURCES[kind]
  return load ? load(paging, parties) : { list: [], total: 0 }
}

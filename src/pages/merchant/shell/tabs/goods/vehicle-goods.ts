/*
 * Describes vehicles to the goods list that is shared by all kinds of goods: how to query, count,
 * show and change them. A chosen filter and search become a backend query, and the rows that come
 * back become cards. The counts are fetched apart from the rows and are joined to the filters by
 * key. Everything is handed over in one object, so the list itself needs to know nothing about
 * vehicles.
 */
import { fetchDealerDashboard } from '@/api/dealer-stats'
import {
  deleteDealerVehicle,
  fetchDealerVehicles,
  setDealerVehicleStatus,
  type DealerVehicleListItem,
  type DealerVehicleQuery,
} from '@/api/dealer-vehicles'
import { META_SEPARATOR, usedCarMeta } from '@/components/vehicle-card/vehicle-card-view'
import type { ListPaging } from '@/composables/loading/list-pages'
import { openListingForm } from '@/composables/navigation/open-listing-form'
import { openNewListing } from '@/composables/navigation/open-new-listing'
import { dictLabelMap, dictLabelsOf } from '@/composables/texts/dict-labels'
import { translate } from '@/locale/locale'
import { formatPrice } from '@/stores/currency'
import { PERMISSION_PUBLISH } from '@/stores/session'
import { PAGE_MERCHANT_GOODS_DETAIL } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { joinNonEmpty, placeText } from '@/utils/text'
import {
  publishedAtText,
  type GoodsCard,
  type GoodsFilter,
  type GoodsKind,
  type GoodsQuery,
} from './goods-kind'

/**
 * A filter carries the very query fields it stands for, so the table of filters is also the
 * mapping to the backend.
 */
type VehicleGoodsFilter = GoodsFilter & Pick<DealerVehicleQuery, 'status' | 'auditStatus'>

/**
 * The order matters: the list opens on the first entry. Each key must also be a key of the counts,
 * since the list looks up a filter's number by it; one that is missing there shows "–".
 */
export const VEHICLE_GOODS_FILTERS: readonly VehicleGoodsFilter[] = [
  { key: 'onSale', labelKey: 'merchantGoods.onSale', status: 1 },
  { key: 'pending', labelKey: 'merchantGoods.statusAudit', auditStatus: 0 },
  { key: 'rejected', labelKey: 'merchantGoods.auditRejected', auditStatus: -1 },
  { key: 'offline', labelKey: 'merchantGoods.statOffline', status: 0 },
  { key: 'sold', labelKey: 'merchantGoods.statusSold', status: 2 },
]

/**
 * Conditions that are not set are left out rather than sent as undefined. For page 2 of "rejected"
 * with the search "L7" the result holds the paging, auditStatus -1 and keyword "L7".
 */
export function buildVehicleListQuery(
  paging: ListPaging,
  { filter, keyword }: GoodsQuery,
): DealerVehicleQuery {
  // A key that matches no filter gives neither condition, and so asks for vehicles of every state.
  // The checks below compare with undefined because 0 is a real value for both fields: a plain
  // truth test would lose "offline" and "pending".
  const { status, auditStatus } = VEHICLE_GOODS_FILTERS.find(({ key }) => key === filter) ?? {}
  return {
    ...paging,
    ...(status !== undefined && { status }),
    ...(auditStatus !== undefined && { auditStatus }),
    ...(keyword && { keyword }),
  }
}

/**
 * Asks for a page of one row, since only the total that comes with it is used; without a query it
 * counts all vehicles.
 */
async function countVehicles(query: Omit<DealerVehicleQuery, 'page' | 'pageSize'> = {}) {
  return (await fetchDealerVehicles({ page: 1, pageSize: 1, ...query })).total
}

async function fetchCounts() {
  // The dashboard already has two of the numbers; the other four take a request each. All run side
  // by side, and if one fails the whole record of counts fails with it.
  const [{ onSaleCount, pendingCount }, sold, offline, rejected, total] = await Promise.all([
    fetchDealerDashboard(),
    countVehicles({ status: 2 }),
    countVehicles({ status: 0 }),
    countVehicles({ auditStatus: -1 }),
    countVehicles(),
  ])
  // The names must match the filter keys; "total" belongs to no filter and is read by the list for
  // the overall number.
  return { onSale: onSaleCount, pending: pendingCount, sold, offline, rejected, total }
}

/**
 * Turns missing values into empty texts or dropped rows, so that a card needs no checks of its
 * own.
 */
export function toVehicleGoodsCard(vehicle: DealerVehicleListItem): GoodsCard {
  const { id, coverImage, title, price, suggestedPrice, location, energyType, status, locked } =
    vehicle
  const place = location ? placeText(location.provinceName, location.cityName) : ''
  // One vehicle may have several energy types; their labels share one meta row with the place, and
  // the row goes when both are empty.
  const energy = dictLabelsOf(dictLabelMap.value, energyType).join(' / ')
  return {
    id,
    coverImage,
    title,
    metaRows: [usedCarMeta(vehicle), joinNonEmpty([place, energy], META_SEPARATOR)].filter(Boolean),
    priceText: formatPrice(price),
    guideText:
      suggestedPrice > 0
        ? translate('merchantGoods.guidePrice', [formatPrice(suggestedPrice)])
        : '',
    timeText: publishedAtText(vehicle.createdAt),
    onSale: status === 1,
    isLocked: locked,
  }
}

/**
 * There is no filter for "all" here, so a tap on the filter already chosen changes nothing.
 */
export const VEHICLE_GOODS: GoodsKind<DealerVehicleListItem> = {
  key: 'vehicle',
  tabLabel: 'merchantGoods.tabVehicle',

  filters: VEHICLE_GOODS_FILTERS,
  fetchPage: (paging, query) => fetchDealerVehicles(buildVehicleListQuery(paging, query)),
  fetchCounts,
  toCard: toVehicleGoodsCard,

  setStatus: setDealerVehicleStatus,
  remove: deleteDealerVehicle,
  detailUrl: (id) => pageUrl(PAGE_MERCHANT_GOODS_DETAIL, { id }),
  edit: openListingForm,

  publish: openNewListing,
  publishPermission: PERMISSION_PUBLISH,
  publishLabel: 'merchantGoods.publishVehicle',
  summary: 'merchantGoods.barSummaryVehicle',
  summaryFilters: ['onSale', 'pending'],

  searchHint: 'merchantGoods.searchPlaceholderVehicle',
  matchCount: 'merchantGoods.countVehicle',
  noMatch: 'merchantGoods.searchEmptyVehicle',
  searchScope: 'merchantGoods.searchScopeVehicle',
  empty: 'merchantGoods.empty',
  emptyScene: 'vehicle',
}

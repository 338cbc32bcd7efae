/*
 * Describes services to the merchant's goods list, which handles cars and services through the
 * same GoodsKind. A chosen filter and a keyword become a query, the products that come back become
 * cards, and the counts are fetched apart from the rows. The filter keys tie these together: the
 * list of filters, the counts and the summary have to use the same ones.
 */
import {
  deleteServiceProduct,
  fetchDealerServiceProducts,
  setServiceProductStatus,
  type ServiceProduct,
  type ServiceProductQuery,
} from '@/api/service-products'
import { META_SEPARATOR } from '@/components/vehicle-card/vehicle-card-view'
import type { ListPaging } from '@/composables/loading/list-pages'
import { translate } from '@/locale/locale'
import { formatPrice } from '@/stores/currency'
import { openPage } from '@/platform/pages/navigation'
import { PERMISSION_SERVICE_PRODUCT } from '@/stores/session'
import { PAGE_SERVICE_DETAIL, PAGE_SERVICE_PUBLISH } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { joinNonEmpty } from '@/utils/text'
import {
  publishedAtText,
  type GoodsCard,
  type GoodsFilter,
  type GoodsKind,
  type GoodsQuery,
} from './goods-kind'

const ALL = 'all'

/**
 * Without a status a filter asks for services of both kinds; an unknown key has the same effect in
 * buildServiceListQuery.
 */
export const SERVICE_GOODS_FILTERS: readonly (GoodsFilter & { status?: 0 | 1 })[] = [
  { key: ALL, labelKey: 'common.filter.all' },
  { key: 'onSale', labelKey: 'merchantGoods.onSale', status: 1 },
  { key: 'offline', labelKey: 'merchantGoods.statOffline', status: 0 },
]

export function buildServiceListQuery(
  paging: ListPaging,
  { filter, keyword }: GoodsQuery,
): ServiceProductQuery {
  // Compared with undefined below, because 0 is a real status: "offline" with no keyword on page 1
  // of 20 asks for page 1, pageSize 20 and status 0. An empty keyword is left out.
  const status = SERVICE_GOODS_FILTERS.find(({ key }) => key === filter)?.status
  return { ...paging, ...(status !== undefined && { status }), ...(keyword && { keyword }) }
}

/**
 * Only the total is of use, so the page is kept to a single row.
 */
async function countServices(status?: 0 | 1) {
  const filter = status === undefined ? {} : { status }
  return (await fetchDealerServiceProducts({ page: 1, pageSize: 1, ...filter })).total
}

async function fetchCounts() {
  // The order has to match the names on the left: 1 is on sale, 0 is offline.
  const [all, onSale, offline] = await Promise.all([
    countServices(),
    countServices(1),
    countServices(0),
  ])
  // The number of all services stands here twice, once under its filter key and once as the total
  // that GoodsKind asks for.
  return { all, onSale, offline, total: all }
}

/**
 * A missing cover gives way to the first picture, then to "". A price of 0 is shown as negotiable,
 * and a missing category leaves the sort order alone in its row.
 */
export function toServiceGoodsCard(product: ServiceProduct): GoodsCard {
  const { id, coverImage, images, title, categoryName, sortOrder, price, status } = product
  return {
    id,
    coverImage: coverImage || images[0] || '',
    title,
    metaRows: [
      joinNonEmpty(
        [categoryName, translate('merchantGoods.sortValue', [sortOrder])],
        META_SEPARATOR,
      ),
    ],
    priceText: price > 0 ? formatPrice(price) : translate('merchantGoods.priceNegotiable'),
    guideText: '',
    timeText: publishedAtText(product.createdAt),
    onSale: status === 1,
  }
}

/**
 * The keys in summaryFilters have to be among those that fetchCounts returns, for the summary
 * takes its two numbers from there.
 */
export const SERVICE_GOODS: GoodsKind<ServiceProduct> = {
  key: 'service',
  tabLabel: 'merchantGoods.tabService',
  square: true,

  filters: SERVICE_GOODS_FILTERS,
  allFilter: ALL,
  fetchPage: (paging, query) => fetchDealerServiceProducts(buildServiceListQuery(paging, query)),
  fetchCounts,
  toCard: toServiceGoodsCard,

  setStatus: setServiceProductStatus,
  remove: deleteServiceProduct,
  detailUrl: (id) => pageUrl(PAGE_SERVICE_DETAIL, { id }),
  // Opens the same page as publish does; the id in the address is what makes it a change.
  edit: ({ id }) => openPage(pageUrl(PAGE_SERVICE_PUBLISH, { id })),

  publish: () => openPage(PAGE_SERVICE_PUBLISH),
  publishPermission: PERMISSION_SERVICE_PRODUCT,
  publishLabel: 'merchantGoods.publishService',
  summary: 'merchantGoods.barSummaryService',
  summaryFilters: ['onSale', 'offline'],

  searchHint: 'merchantGoods.searchPlaceholderService',
  matchCount: 'merchantGoods.countService',
  noMatch: 'merchantGoods.searchEmptyService',
  searchScope: 'merchantGoods.searchScopeService',
  empty: 'merchantServicePublish.empty',
  emptyScene: 'product',
}

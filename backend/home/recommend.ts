/*
 * Fills the recommendation feed with new or used cars in one common shape. Each kind has its own
 * source and its own converter, which fills in the fields that only the other kind has. The shared
 * part settles the paging and the reason shown, and tells whether another page follows.
 */
import type { FeedPage, RecommendItem, RecommendQuery } from '../../src/api/home'
import type { NewCarSpuListItem } from '../../src/api/new-cars'
import type { UsedCarListItem } from '../../src/api/used-cars'
import { isRecommended, newSeries, spuListItem } from '../catalogue/new-cars'
import { pageOf } from '../core/lists'
import type { Call } from '../core/route'
import { texts } from '../core/texts'
import { listRecommended } from '../used-cars/lists'

const REASON = texts('平台精选', 'Chosen by Velmor', 'Выбор Velmor')

/** What a new car has no value for. */
const NOT_USED = {
  price: 0,
  mileage: 0,
  powerHp: 0,
  dealerId: 0,
  dealerName: '',
  dealerLogo: '',
  dealerAvatar: '',
  dealerType: 'self' as const,
  dealerTier: '' as const,
  provinceCode: '',
  emissionStandard: '',
}

/**
 * The blanks come first, so that a value the item does have replaces them. The title names the
 * series, since the model only stands for it.
 */
const newItem = (item: NewCarSpuListItem, reason: string): RecommendItem => ({
  ...NOT_USED,
  ...item,
  title: `${item.brandName} ${item.seriesName}`,
  reason,
})

/**
 * Three fields are taken out by name so that the rest can be spread into the reply without them.
 */
const usedItem = (
  { images: _images, locked: _locked, favorite: _favorite, ...item }: UsedCarListItem,
  reason: string,
): RecommendItem => ({
  ...item,
  province: item.location?.provinceName ?? '',
  city: item.location?.cityName ?? '',
  provinceCode: item.location?.provinceCode ?? '',
  dealerTier: item.tier,
  minPrice: 0,
  skuCount: 0,
  soldOut: false,
  reason,
})

/** A page of what the platform recommends: new cars by series, used ones by listing. */
export function recommend(call: Call, { type, ...query }: RecommendQuery): FeedPage {
  const paging = { page: query.page ?? 1, pageSize: query.pageSize ?? 10 }
  const reason = REASON[call.lang]
  const { list, total } =
    type === 'new_car' ? recommendNew(call, paging, reason) : recommendUsed(call, paging, reason)
  // With 20 items and pages of ten, page 2 gives 20 < 20 and ends the feed; a 21st item would
  // promise a third page.
  return { list, ...paging, hasMore: paging.page * paging.pageSize < total }
}

function recommendNew(call: Call, paging: { page: number; pageSize: number }, reason: string) {
  const { list, total } = pageOf(newSeries.filter(isRecommended), paging)
  // The first model represents its series, so a recommended series needs at least one.
  return { total, list: list.map(({ models }) => newItem(spuListItem(call, models[0]!), reason)) }
}

function recommendUsed(call: Call, paging: { page: number; pageSize: number }, reason: string) {
  const { list, total } = listRecommended(call, paging)
  return { total, list: list.map((item) => usedItem(item, reason)) }
}

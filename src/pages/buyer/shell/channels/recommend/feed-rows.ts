import type { RecommendItem, RecommendQuery } from '@/api/home'
import type { NewCarSpuListItem } from '@/api/new-cars'
import type { UsedCarListItem } from '@/api/used-cars'
import {
  buildNewCarFeedRow,
  buildUsedCarFeedRow,
  type FeedCardRow,
  type UsedCarCardSource,
} from '@/components/vehicle-card/vehicle-card-view'
import { RECOMMEND_TYPE_NEW } from './feed-ahead'

/** A recommendation names its region itself where it has no location. */
function toUsedCarCardSource(car: UsedCarListItem | RecommendItem): UsedCarCardSource {
  const { provinceName = '', cityName = '' } = car.location ?? {}
  const { province = '', city = '' } = 'province' in car ? car : {}
  return { ...car, provinceName, cityName, province, city }
}

/** The rows of what is recommended, which is all of one type. */
export const mapRecommendList = (
  items: readonly RecommendItem[],
  type: RecommendQuery['type'],
): FeedCardRow[] =>
  type === RECOMMEND_TYPE_NEW
    ? items.map(buildNewCarFeedRow)
    : items.map((car) => buildUsedCarFeedRow(toUsedCarCardSource(car)))

export const buildNewSpuFeedRows = (items: readonly NewCarSpuListItem[]): FeedCardRow[] =>
  items.map(buildNewCarFeedRow)

export const buildUsedListFeedRows = (items: readonly UsedCarListItem[]): FeedCardRow[] =>
  items.map((car) => buildUsedCarFeedRow(toUsedCarCardSource(car)))

/** By turns one of each, then what is left of the longer list. */
export function interleaveLists<Item>(a: readonly Item[], b: readonly Item[]): Item[] {
  const longer = a.length > b.length ? a : b
  return longer.flatMap((_, index) => [...a.slice(index, index + 1), ...b.slice(index, index + 1)])
}

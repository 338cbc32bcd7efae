/*
 * Turns the answer of a search into rows for the list of one group. Each group has its own
 * builder, and searchRowsOf picks it by the kind asked for, so the overview and the single tabs
 * get their rows the same way. Cars and media use the shared row builders, while dealers are put
 * together here.
 */
import type { Dealer } from '@/api/dealers'
import type { SearchResponse } from '@/api/search'
import type { SearchUsedItem } from '@/api/used-cars'
import { dealerTierTone, findDealerTier } from '@/components/dealer-card/dealer-tier'
import {
  buildArticleRow,
  buildVideoRow,
  type SearchMediaRow,
} from '@/components/media-row/media-row-view'
import {
  buildNewModelRow,
  buildUsedCarFeedRow,
  META_SEPARATOR,
  type FeedCardRow,
} from '@/components/vehicle-card/vehicle-card-view'
import { translate } from '@/locale/locale'
import { joinNonEmpty } from '@/utils/text'
import type { SearchGroup } from './search-groups'

/** A dealer among the hits. Empty texts are left out. */
export interface SearchDealerRow {
  /**
   * The letter d before the id, as in "d7" for id 7.
   */
  key: string
  id: number
  name: string
  /** As the record holds it. */
  logo: string
  tierText: string
  tierTone: ReturnType<typeof dealerTierTone>
  metaText: string
}

export type SearchRow = FeedCardRow | SearchMediaRow | SearchDealerRow

function usedCarRow(car: SearchUsedItem): FeedCardRow {
  // A car without a location gets empty names instead of failing.
  const { provinceName = '', cityName = '' } = car.location ?? {}
  // The fields after the spread override those of the car, so the place can come from the location
  // names only.
  return buildUsedCarFeedRow({ ...car, provinceName, cityName, province: '', city: '' })
}

function dealerRow({ id, enterpriseName, avatar, logo, ...dealer }: Dealer): SearchDealerRow {
  const { labelKey, tone } = findDealerTier(dealer.tier)
  // With no cars the text is empty, so the join below leaves neither "0 cars" nor a loose
  // separator.
  const onSale =
    dealer.vehicleCount > 0
      ? translate('buyerVehicleSearch.countCarsOnSale', [dealer.vehicleCount])
      : ''
  return {
    key: `d${id}`,
    id,
    name: enterpriseName,
    logo: avatar || logo,
    tierText: translate(labelKey),
    tierTone: dealerTierTone(tone),
    metaText: joinNonEmpty([dealer.shopCity, onSale], META_SEPARATOR),
  }
}

/**
 * Builds a new row from key and card, so the row that came in is not changed.
 */
const withoutExtraLine = ({ key, card }: FeedCardRow): FeedCardRow => ({ key, card, extraLine: '' })

/** The hits of one group, as its list shows them. */
export function searchRowsOf({ groups }: SearchResponse, kind: SearchGroup): readonly SearchRow[] {
  // These are functions so that only the group asked for is built, not all five on each call.
  const rows: Record<SearchGroup, () => SearchRow[] | undefined> = {
    usedCar: () => groups?.usedCar?.list.map(usedCarRow).map(withoutExtraLine),
    newCar: () => groups?.newCar?.list.map(buildNewModelRow).map(withoutExtraLine),
    article: () => groups?.article?.list.map(buildArticleRow),
    video: () => groups?.video?.list.map(buildVideoRow),
    dealer: () => groups?.dealer?.list.map(dealerRow),
  }
  // A group missing from the answer gives an empty list.
  return rows[kind]() ?? []
}

/*
 * Builds the four rankings of car series. New car rankings come from the catalogue in memory,
 * those of used cars from one grouped query over the listings on sale, which is remembered and
 * shared. Either way rank picks the leaders, rankItem turns each into a reply in the caller's
 * language, and seriesRank may then reorder them by price.
 */
import type { SeriesRankItem, SeriesRankQuery } from '../../src/api/new-cars'
import { allSeries, findSeries, guidePrices, type Series } from '../catalogue/catalogue'
import { newSeries, seriesListItem, seriesPicture } from '../catalogue/new-cars'
import { remember } from '../core/keep'
import type { Call } from '../core/route'
import { pictureAddress } from '../files/keys'
import { isOnSale, SALE_TABLES } from '../used-cars/records'

const LENGTH = 20

/**
 * Sums up the listings on sale of one series. A car offered at 60,000 with a suggested price of
 * 100,000 adds 0.6 to the average in kept.
 */
interface UsedSeries {
  id: number
  minPrice: number
  maxPrice: number
  count: number
  /** What share of the price of a new car is left. */
  kept: number
}

/** One count serves the rankings in all languages. */
const usedSeries = ({ db }: Call): UsedSeries[] =>
  remember(db, SALE_TABLES, 'used series', () =>
    db.all(
      `select seriesId as id, min(price) as minPrice, max(price) as maxPrice, count(*) as count,
       avg(1.0 * price / nullif(suggestedPrice, 0)) as kept
     from vehicles where ${isOnSale} group by brandId, seriesId`,
    ),
  )

/** The electric range that a series reaches, in kilometres. */
const rangeOf = ({ models }: Series): number =>
  Math.max(...models.map(({ name }) => Number(/(\d+) km/.exec(name.en)?.[1] ?? 0)))

/**
 * With used given, prices and count describe the used listings; without it they come from the
 * catalogue, and the count is one of models.
 */
function rankItem(call: Call, series: Series, used?: UsedSeries): SeriesRankItem {
  const { lang } = call
  const address = pictureAddress(call)
  const { minPrice, spuCount } = seriesListItem(call, series)
  return {
    id: series.id,
    name: series.name[lang],
    brandId: series.brand.id,
    brandName: series.brand.name[lang],
    logo: address(series.brand.logo),
    img: address(seriesPicture(series)),
    minPrice: used?.minPrice ?? minPrice,
    maxPrice: used?.maxPrice ?? guidePrices(series).suggestedMaxPrice,
    ...guidePrices(series),
    itemCount: used?.count ?? spuCount,
  }
}

export function seriesRank(call: Call, { type, sort }: SeriesRankQuery): SeriesRankItem[] {
  const ranked = rank(call, type)
  // Sorting after the cut to 20 only rearranges the leaders. It may work in place, as rank returns
  // a fresh array.
  if (sort === 'price_desc') ranked.sort((a, b) => b.minPrice - a.minPrice)
  return ranked
}

/** The series that lead a ranking; in which order they are shown, the caller says. */
function rank(call: Call, type: SeriesRankQuery['type']): SeriesRankItem[] {
  if (type === 'new_car_series_rank')
    return newSeries.slice(0, LENGTH).map((series) => rankItem(call, series))
  if (type === 'new_energy_range_rank')
    return allSeries
      .filter((series) => series.isNew && rangeOf(series) > 0)
      .sort((a, b) => rangeOf(b) - rangeOf(a))
      .slice(0, LENGTH)
      .map((series) => rankItem(call, series))
  const by = type === 'used_car_retention_rank' ? 'kept' : 'count'
  // The remembered list is shared, so it is sorted as a copy. Where no listing has a suggested
  // price, kept is null, counts as 0 and comes last.
  return usedSeries(call)
    .toSorted((a, b) => b[by] - a[by])
    .slice(0, LENGTH)
    .map((used) => rankItem(call, findSeries(used.id)!, used))
}

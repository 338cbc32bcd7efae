import type { SeriesRankItem } from '@/api/new-cars'
import type { MessageKey } from '@/locale/locale'
import { formatPrice } from '@/stores/currency'
import { formatCount } from '@/utils/number-format'

/** What a tap on an entry opens. */
export type RankTarget = 'article' | 'video' | 'seriesNew' | 'seriesUsed'

/** An entry of a ranking; its place is that in the list. */
export interface RankRow {
  id: number
  name: string
  /** What used cars of a series are searched by: the brand as well, since "300" stands in many names. */
  keyword?: string
  cover: string
  target: RankTarget
  /** Of an article or a video. */
  viewCount?: number
  /** Of a series, in CNY; 0 when not known. */
  prices?: readonly [low: number, high: number]
}

export interface RankFigure {
  /** Empty when there is none. */
  text: string
  /** The ends of a range. */
  low: string
  high: string
  labelKey: MessageKey
}

const MOST_ROWS = 20

interface Published {
  id: number
  title: string
  coverUrl: string
  viewCount: number
}

/** The most read or played ones; those with as many views keep the backend's order. */
export const rankByMetric = (items: readonly Published[], target: 'article' | 'video'): RankRow[] =>
  [...items]
    .sort((a, b) => b.viewCount - a.viewCount)
    .slice(0, MOST_ROWS)
    .map(({ id, title, coverUrl, viewCount }) => {
      return { id, name: title, cover: coverUrl, target, viewCount }
    })

/** Series come ranked. Their price is that of the cars on sale, else what the maker suggests. */
export const toSeriesRow = (series: SeriesRankItem, target: RankTarget): RankRow => {
  const {
    id,
    name: keyword,
    brandName,
    img,
    minPrice,
    maxPrice,
    suggestedMinPrice,
    suggestedMaxPrice,
  } = series
  const isOnSale = minPrice > 0 && maxPrice > 0
  const prices = isOnSale
    ? ([minPrice, maxPrice] as const)
    : ([suggestedMinPrice, suggestedMaxPrice] as const)
  const name = keyword.startsWith(brandName) ? keyword : `${brandName} ${keyword}`
  return { id, name, keyword: keyword && name, cover: img, target, prices }
}

/** The figure of an entry, in the user's language and currency. */
export function rankFigure({ target, viewCount = 0, prices }: RankRow): RankFigure {
  if (!prices) {
    const labelKey = target === 'video' ? 'buyerRank.playLabel' : 'buyerRank.hotLabel'
    return { text: formatCount(viewCount), low: '', high: '', labelKey }
  }
  const [low, high] = prices.map(formatPrice) as [string, string]
  const isRange = !!low && !!high && low !== high
  return {
    text: isRange ? `${low}-${high}` : low || high,
    low,
    high: isRange ? high : '',
    labelKey: 'buyerRank.priceRangeLabel',
  }
}

export const medalForRank = (place: number): string => ['gold', 'silver', 'bronze'][place - 1] ?? ''

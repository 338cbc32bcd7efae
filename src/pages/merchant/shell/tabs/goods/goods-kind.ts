import type { PermissionCode } from '@/api/auth'
import type { ListPaging } from '@/composables/loading/list-pages'
import type { MessageKey } from '@/locale/locale'
import { translate } from '@/locale/locale'
import { dateTimeText } from '@/stores/time-texts'

/** A row of the merchant's goods. */
export interface GoodsCard {
  id: number
  /** As the record holds it. */
  coverImage: string
  title: string
  metaRows: string[]
  priceText: string
  /** "" for none. */
  guideText: string
  timeText: string
  /** An order holds it: there is nothing left to bargain about. */
  isLocked?: boolean
  onSale: boolean
}

export interface GoodsFilter {
  key: string
  labelKey: MessageKey
}

export interface GoodsQuery {
  /** The key of the filter. */
  filter: string
  keyword: string
}

/** What tells cars and services apart; all else is the same for both. */
export interface GoodsKind<Item> {
  key: 'vehicle' | 'service'
  tabLabel: MessageKey
  /** The pictures are square. */
  square?: boolean

  /** The list begins with the first one. */
  filters: readonly GoodsFilter[]
  /** The filter that a second tap on the chosen one leads back to. */
  allFilter?: string
  fetchPage: (paging: ListPaging, query: GoodsQuery) => Promise<{ list: Item[]; total: number }>
  /** How many there are of each filter, and of all. */
  fetchCounts: () => Promise<Record<string, number> & { total: number }>
  toCard(item: Item): GoodsCard

  setStatus: (id: number, body: { status: 0 | 1 }) => Promise<unknown>
  remove: (id: number) => Promise<unknown>
  /** The page that a row opens. */
  detailUrl: (id: number) => string
  /** Opens the form that changes it, or tells why it cannot be changed. */
  edit(item: Item): unknown

  /** Opens the form for a new one. */
  publish(): unknown
  publishPermission: PermissionCode
  publishLabel: MessageKey
  /** The line beside it, with the counts of these filters. */
  summary: MessageKey
  summaryFilters: readonly [string, string]

  searchHint: MessageKey
  matchCount: MessageKey
  noMatch: MessageKey
  searchScope: MessageKey
  empty: MessageKey
  emptyScene: string
}

/** When it was published, in the user's zone; "" for no time. */
export function publishedAtText(createdAt: string): string {
  const time = dateTimeText(createdAt)
  return time && translate('merchantGoods.publishedAt', [time])
}

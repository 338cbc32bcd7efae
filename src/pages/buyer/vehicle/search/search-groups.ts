import type { SearchResponse } from '@/api/search'
import { META_SEPARATOR } from '@/components/vehicle-card/vehicle-card-view'
import { translate, type MessageKey } from '@/locale/locale'
import { joinNonEmpty } from '@/utils/text'

/** What a search finds, in the order in which it is shown. */
export const SEARCH_GROUPS = [
  { kind: 'usedCar', labelKey: 'home.tag.used' },
  { kind: 'newCar', labelKey: 'home.tag.new' },
  { kind: 'article', labelKey: 'buyerVehicleSearch.tabArticle' },
  { kind: 'video', labelKey: 'buyerVehicleSearch.tabVideo' },
  { kind: 'dealer', labelKey: 'buyerVehicleSearch.tabDealer' },
] as const satisfies readonly { kind: string; labelKey: MessageKey }[]

export const SEARCH_KIND_ALL = 'all'
export type SearchGroup = (typeof SEARCH_GROUPS)[number]['kind']
export type SearchKind = typeof SEARCH_KIND_ALL | SearchGroup

/** How many hits each group has. */
export type SearchTotals = Readonly<Record<SearchGroup, number>>

export function searchTotalsOf(reply: SearchResponse | undefined): SearchTotals {
  const totals = SEARCH_GROUPS.map(({ kind }) => [kind, reply?.groups?.[kind]?.total ?? 0])
  return Object.fromEntries(totals) as SearchTotals
}

export const groupsWithHits = (totals: SearchTotals) =>
  SEARCH_GROUPS.filter(({ kind }) => totals[kind] > 0)

export interface SearchTabView {
  value: SearchKind
  labelText: string
  /** 0 for the overview. */
  count: number
}

/** The overview and each group that has hits. */
export const buildSearchTabs = (totals: SearchTotals): SearchTabView[] => [
  { value: SEARCH_KIND_ALL, labelText: translate('buyerVehicleSearch.tabAll'), count: 0 },
  ...groupsWithHits(totals).map(({ kind, labelKey }) => {
    return { value: kind, labelText: translate(labelKey), count: totals[kind] }
  }),
]

/** One group alone needs no overview. */
export function resolveActiveTab(chosen: SearchKind, totals: SearchTotals): SearchKind {
  const groups = groupsWithHits(totals)
  return groups.length === 1 ? groups[0]!.kind : chosen
}

const COUNT_KEYS: Readonly<Record<SearchGroup, MessageKey>> = {
  usedCar: 'buyerVehicleSearch.countCars',
  newCar: 'buyerVehicleSearch.countCars',
  article: 'buyerVehicleSearch.countItems',
  video: 'buyerVehicleSearch.countItems',
  dealer: 'buyerVehicleSearch.countShops',
}

/** "12 cars", "3 dealers". */
export const searchCountText = (kind: SearchGroup, count: number): string =>
  translate(COUNT_KEYS[kind], [count])

export interface SearchSectionHead {
  kind: SearchGroup
  title: string
  rightText: string
  /** The head leads to the group's tab. */
  showMore: boolean
}

/** The head of a group: in the overview with the way to all its hits, in its own tab with their number. */
export function buildSectionHead(kind: SearchGroup, total: number, showMore: boolean) {
  const { labelKey } = SEARCH_GROUPS.find((group) => group.kind === kind)!
  const isCar = kind === 'usedCar' || kind === 'newCar'
  const countText =
    isCar && !showMore
      ? translate('buyerVehicleSearch.countCarsOnSale', [total])
      : searchCountText(kind, total)
  const moreText = showMore ? translate('buyerVehicleSearch.viewAll') : ''
  return {
    kind,
    title: translate(labelKey),
    rightText: joinNonEmpty([countText, moreText], META_SEPARATOR),
    showMore,
  } satisfies SearchSectionHead
}

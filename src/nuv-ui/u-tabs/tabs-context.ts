import type { ComputedRef } from 'vue'

export type TabName = string | number

/** What a tab shows in the bar. */
export interface TabMeta {
  readonly name?: TabName
  readonly title?: string
  readonly disabled?: boolean
  readonly badge?: number | string
  readonly badgeType?: string
  readonly badgeMax?: number
  readonly badgeDot?: boolean
}

export interface TabChild {
  /** Reactive: the bar follows it. */
  readonly meta: TabMeta
  readonly element: Element
}

/** What `u-tabs` provides to its tabs, under this key. */
export const TABS_PROVIDE_KEY = 'u-tabs'

export interface TabsContext {
  readonly active: ComputedRef<TabChild | undefined>
  /** The panes lie side by side, all in the page. */
  readonly animated: ComputedRef<boolean>
  register: (tab: TabChild) => void
  unregister: (tab: TabChild) => void
}

/** A tab without a name goes by its place in the bar. */
export const tabNameOrIndex = (tabs: readonly TabChild[], index: number): TabName =>
  tabs[index]?.meta.name ?? index

/** The place of the tab with this name, or at this place; the first one where there is none. */
export function findTabIndex(tabs: readonly TabChild[], wanted: TabName): number {
  const named = tabs.findIndex((_, index) => tabNameOrIndex(tabs, index) === wanted)
  if (named >= 0) return named
  return typeof wanted === 'number' && tabs[wanted] ? wanted : 0
}

/** The tabs in the order in which they stand in the page. */
export const inPageOrder = (tabs: readonly TabChild[]) =>
  [...tabs].sort((a, b) =>
    a.element.compareDocumentPosition(b.element) & Node.DOCUMENT_POSITION_FOLLOWING ? -1 : 1,
  )

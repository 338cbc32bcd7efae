import { clamp } from '@/utils/clamp'

/** Where a section of a scrolled list begins. */
export interface IndexAnchorRect {
  /** What the section is called, mostly a letter. */
  readonly index: unknown
  /** Px from the top of the scrolled content. */
  readonly top: number
}

/** The position of the section that a scroll offset lies in; the first one above all of them, -1 when there is none. */
export function anchorIndexAt(anchors: readonly IndexAnchorRect[], offset: number) {
  const next = anchors.findIndex((anchor) => anchor.top > offset)
  return next < 0 ? anchors.length - 1 : Math.max(0, next - 1)
}

/** The position of the entry at a height in a column of equal entries; above and below it the first and the last. */
export function indexSlotAt(y: number, column: { top: number; height: number }, count: number) {
  const slot = Math.floor(((y - column.top) / column.height) * count)
  return clamp(slot, 0, count - 1)
}

/** What the bar lends its anchors. */
export interface IndexBarContext {
  readonly sticky: () => boolean
  readonly activeIndex: () => unknown
  /** Adds a section that begins at the element, and gives the id to take it away with. */
  readonly register: (index: unknown, element: HTMLElement) => number
  readonly unregister: (id: number) => void
}

export const INDEX_BAR_KEY = 'u-index-bar'

import { shallowRef, type ShallowRef } from 'vue'
import { attempt } from '../attempt'
import type { HistoryEntry } from './browser-history'
import type { Layers } from './layers'
import type { PageCode, PageRoute } from './route-table'
import type { PageQuery, PageTarget } from './page-url'

export type PageAnimation = 'default' | 'slide-in-bottom' | 'fade-in' | 'none'

export type PageEvent = 'show' | 'hide' | 'unload'

/** One opened page: the same route may be open several times, each with a state of its own. */
export interface Page extends PageTarget, PageCode {
  readonly id: number
  readonly meta: PageRoute
  readonly animation: PageAnimation
  /** What the page calls itself, in the user's language; "" until it does. */
  readonly title: ShallowRef<string>
  /** The browser history's entry of the page; dialog pages have none. */
  entry?: HistoryEntry
  element?: HTMLElement
  mounted: boolean
  shown: boolean
  readonly listeners: Map<PageEvent, Set<() => void>>
  /** What is open over the page. */
  readonly layers: Layers
  /** Asked from the last to the first; one that answers true has used up the press. */
  readonly backHandlers: (() => boolean | void)[]
}

/** The open pages, from the first to the one on top. */
export const stack = shallowRef<readonly Page[]>([])

/** Dialog pages lie above the stack and outlive its changes. */
export const dialogs = shallowRef<readonly Page[]>([])

/** Pages that are gone for the app and still on their way out of the screen. */
export const leaving = shallowRef<readonly Page[]>([])

/** Other pages have just come into sight: no tap gets through, since the second of two quick ones was not meant for them. */
export const changing = shallowRef(false)

/** The page that a person can reach. */
export const pageOnTop = () => dialogs.value.at(-1) ?? stack.value.at(-1)

export interface StackedPage {
  readonly route: string
  readonly query: PageQuery
}

/** What is open, from the first page to the one on top; empty before the first page. */
export function pageStack(): readonly StackedPage[] {
  return stack.value
}

/** Runs what a page's parts have registered for one of its events. */
export function emitPageEvent(page: Page, event: PageEvent) {
  for (const listener of [...(page.listeners.get(event) ?? [])]) attempt(listener)
}

/** Tells each open page whether it is the one in sight; one that is still being drawn hears it when it is there. */
export function updateShown() {
  const top = stack.value.at(-1)
  for (const page of stack.value) if (page !== top) setShown(page, false)
  if (top) setShown(top, true)
  for (const page of dialogs.value) setShown(page, true)
}

const showListeners: (() => void)[] = []

/** Runs each time a page has come into sight, whichever it is. */
export const onAnyPageShow = (listener: () => void) => void showListeners.push(listener)

function setShown(page: Page, shown: boolean) {
  if (!page.mounted || page.shown === shown) return
  page.shown = shown
  emitPageEvent(page, shown ? 'show' : 'hide')
  if (shown) showListeners.forEach(attempt)
}

export function setPageElement(page: Page, element: HTMLElement) {
  page.element = element
}

/** The page and its parts are on the screen for the first time. */
export function pageDrawn(page: Page) {
  if (page.mounted) return
  page.mounted = true
  updateShown()
}

/** The element with an id: in the page on top before any other, since one route can be open more than once. */
export function findInPage(id: string): HTMLElement | null {
  const selector = `#${CSS.escape(id)}`
  const top = [dialogs.value.at(-1), stack.value.at(-1)]
  for (const page of top) {
    const found = page?.element?.querySelector<HTMLElement>(selector)
    if (found) return found
  }
  return document.getElementById(id)
}

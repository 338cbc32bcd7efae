import { nextTick, shallowRef } from 'vue'
import { attempt } from '../attempt'
import { hostWindow } from '../host'
import { dropEarlierTaps } from '../use-stray-tap'
import {
  acceptTravel,
  claimTypedEntry,
  guardFirstEntry,
  noteTab,
  pushEntry,
  refuseTravel,
  replaceEntry,
  restartEntries,
  returnBelow,
  returnToEntry,
  startHistory,
  type HistoryEntry,
} from './browser-history'
import { closeTopLayer } from './layers'
import {
  changing,
  emitPageEvent,
  leaving,
  pageOnTop,
  stack,
  updateShown,
  type Page,
  type PageAnimation,
} from './page-stack'
import { pageUrlFromHash, parsePageUrl } from './page-url'
import { findRoute, loadPage } from './route-table'

export type NavigationKind = 'forward' | 'redirect' | 'relaunch' | 'switchTab' | 'back'

export interface NavigationRequest {
  /** The address asked for, as the caller wrote it; none when going back. */
  readonly url: string
  /** How many pages to go back. */
  readonly delta: number
}

/** Looks at a navigation when it is asked for; the answer false stops it. */
export type NavigationInterceptor = (request: NavigationRequest) => boolean | void

const PAGE_ANIMATION_MS = 300
const stillMotion = window.matchMedia('(prefers-reduced-motion: reduce)')

const interceptors = new Map<NavigationKind, NavigationInterceptor[]>()
let lastPageId = 0
let changeTimer: ReturnType<typeof setTimeout> | undefined

/** Adds an interceptor for one kind of navigation; those of a kind run in the order in which they were added. */
export function addNavigationInterceptor(kind: NavigationKind, interceptor: NavigationInterceptor) {
  interceptors.set(kind, [...(interceptors.get(kind) ?? []), interceptor])
}

function isAllowed(kind: NavigationKind, request: Partial<NavigationRequest>) {
  const asked = { url: '', delta: 1, ...request }
  return (interceptors.get(kind) ?? []).every((interceptor) => interceptor(asked) !== false)
}

/** Builds a page for an address; undefined when no page has it. */
export function createPage(address: string, animation: PageAnimation): Page | undefined {
  const meta = findRoute(address)
  if (!meta) return
  return {
    ...parsePageUrl(address),
    id: ++lastPageId,
    meta,
    ...loadPage(meta.path),
    animation,
    title: shallowRef(''),
    mounted: false,
    shown: false,
    listeners: new Map(),
    layers: shallowRef([]),
    backHandlers: [],
  }
}

/** Call when other pages come into sight, also when they do so without an animation. */
export function holdTaps() {
  changing.value = true
  clearTimeout(changeTimer)
  changeTimer = setTimeout(() => {
    changing.value = false
    dropEarlierTaps()
  }, PAGE_ANIMATION_MS)
}

/**
 * Ends pages for the app at once and lets the topmost one leave the screen with its animation. One whose code is still to
 * come never starts.
 */
export function removePages(removed: readonly Page[], animated: boolean) {
  for (const page of [...removed].reverse()) emitPageEvent(page, 'unload')
  const top = removed.at(-1)
  if (!animated || !top?.mounted || top.animation === 'none' || stillMotion.matches) return
  leaving.value = [...leaving.value, top]
  setTimeout(
    () => (leaving.value = leaving.value.filter((page) => page !== top)),
    PAGE_ANIMATION_MS,
  )
}

async function showStack(pages: readonly Page[], animated: boolean): Promise<boolean> {
  const removed = stack.value.filter((page) => !pages.includes(page))
  if (stack.value.length > 0) holdTaps()
  stack.value = pages
  removePages(removed, animated)
  updateShown()
  await nextTick()
  return true
}

/** Opens a page above the current one. False when no page has the address or an interceptor stopped it. */
export async function openPage(
  url: string,
  { animation = 'default' }: { animation?: PageAnimation } = {},
): Promise<boolean> {
  if (!isAllowed('forward', { url })) return false
  const page = createPage(url, animation)
  if (!page) return false
  page.entry = pushEntry(page.url)
  return showStack([...stack.value, page], false)
}

/** Opens a page in the place of the current one, built afresh also when it has the same address. */
export async function replacePage(url: string): Promise<boolean> {
  if (!isAllowed('redirect', { url })) return false
  const page = createPage(url, 'none')
  if (!page) return false
  page.entry = replaceEntry(page.url)
  return showStack([...stack.value.slice(0, -1), page], false)
}

/** Keeps the tab that the page on top shows for when that page opens anew, as after a reload. */
export function keepTab(tab: string) {
  const page = stack.value.at(-1)
  if (page?.entry && page.entry.tab !== tab) page.entry = noteTab(tab)
}

/** Closes all pages and opens one as the first. */
export async function relaunch(url: string): Promise<boolean> {
  if (!isAllowed('relaunch', { url })) return false
  const page = createPage(url, 'none')
  if (!page) return false
  page.entry = restartEntries(page.url)
  return showStack([page], false)
}

/** The app has no tab pages, so that a switch to one always fails once its interceptors have seen it. */
export async function switchTab(url: string): Promise<boolean> {
  isAllowed('switchTab', { url })
  return false
}

async function openOnly(url: string, entry: HistoryEntry): Promise<boolean> {
  const page = createPage(url, 'none')
  if (!page) return false
  page.entry = entry
  return showStack([page], false)
}

async function openBelow(): Promise<boolean> {
  const entry = await returnBelow()
  return !!entry && openOnly(entry.url, entry)
}

/** Under way while the browser goes back: the second of two quick taps asks for the same page. */
let openingBelow: Promise<boolean> | undefined

/**
 * Closes the topmost pages, but never the first one. Where a reload has left one page alone, the one that lay below it in
 * the browser's history opens in its place. False when there is none.
 */
export async function goBack(delta = 1): Promise<boolean> {
  if (!isAllowed('back', { delta })) return false
  if (stack.value.length < 2)
    return (openingBelow ??= openBelow().finally(() => (openingBelow = undefined)))
  const pages = stack.value.slice(0, Math.max(1, stack.value.length - delta))
  const entry = pages.at(-1)?.entry
  if (entry) returnToEntry(entry)
  return showStack(pages, true)
}

/** Asks whether a Back press is used up: by the layer on top, else by the page on top, its latest part first. */
function consumesBack(): boolean {
  if (closeTopLayer()) return true
  const handlers = pageOnTop()?.backHandlers ?? []
  return handlers.toReversed().some((handler) => attempt(handler) === true)
}

function followTravel(entry: HistoryEntry) {
  const pages = stack.value
  const top = pages.at(-1)?.entry
  const known = pages.findIndex((page) => page.entry?.key === entry.key)

  if (top && entry.depth < top.depth) {
    const allowed = known < 0 || isAllowed('back', { delta: pages.length - 1 - known })
    if (consumesBack() || !allowed) return refuseTravel(entry)
    acceptTravel(entry)
    if (known < 0) void openOnly(entry.url, entry)
    else void showStack(pages.slice(0, known + 1), true)
    return
  }

  if (!isAllowed('forward', { url: entry.url })) return refuseTravel(entry)
  acceptTravel(entry)
  const page = createPage(entry.url, 'default')
  if (!page || entry.depth !== (top?.depth ?? 0) + 1) return void openOnly(entry.url, entry)
  page.entry = entry
  void showStack([...pages, page], false)
}

/** Opens the page that the browser's address names, or else the entry page, and follows the browser's buttons. */
export function startNavigation(entryUrl: string, onLastPageBack: () => void) {
  const urlOf = (hash: string) => {
    const url = pageUrlFromHash(hash)
    return findRoute(url) ? parsePageUrl(url).url : entryUrl
  }
  const entry = startHistory(urlOf, {
    onTravel: followTravel,
    onLeave() {
      refuseTravel()
      if (!consumesBack()) onLastPageBack()
    },
    onTypedAddress(hash) {
      const url = urlOf(hash)
      void openOnly(url, claimTypedEntry(url))
    },
  })
  void openOnly(findRoute(entry.url) ? entry.url : entryUrl, entry)
  for (const touch of ['pointerup', 'keydown']) {
    hostWindow.addEventListener(touch, guardFirstEntry, { capture: true, passive: true })
    if (hostWindow !== window) window.addEventListener(touch, guardFirstEntry, { capture: true })
  }
}

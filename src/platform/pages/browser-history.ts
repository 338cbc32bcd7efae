import { hostWindow } from '../host'

/** What a history entry remembers: the browser re-encodes addresses, so the exact one is kept beside it. */
export interface HistoryEntry {
  /** How many of the app's entries lie below; -1 for the guard below the first page. */
  readonly depth: number
  readonly url: string
  /** Tells two entries with the same address apart. */
  readonly key: string
  /** Which of its tabs the page shows there. */
  readonly tab?: string
}

const GUARD_DEPTH = -1
/** A travel that the browser refuses gives no event; the next change must not wait for it for ever. */
const TRAVEL_LIMIT_MS = 1000

let current: HistoryEntry = { depth: 0, url: '', key: '' }
let pending: Promise<unknown> = Promise.resolve()
let pendingCount = 0
let arrived: ((entry: HistoryEntry | undefined) => boolean) | undefined

const { history, location } = hostWindow

function entryInBrowser(): HistoryEntry | undefined {
  return (history.state as { page?: HistoryEntry } | null)?.page
}

function isGuarded(): boolean {
  return Boolean((history.state as { guarded?: boolean } | null)?.guarded)
}

function addressOf(url: string) {
  return `${location.pathname}${location.search}#${url}`
}

/** Changes run one after another, since the browser carries out only the last of several travels asked for at once. */
function inOrder(change: () => void | Promise<void>) {
  if (pendingCount === 0) {
    const running = change()
    if (!running) return
    pending = running
  } else {
    pending = pending.then(change)
  }
  pendingCount++
  void pending.finally(() => pendingCount--)
}

function travel(steps: number, target: number): Promise<void> {
  return new Promise((resolve) => {
    const done = () => {
      clearTimeout(timer)
      arrived = undefined
      resolve()
    }
    const timer = setTimeout(done, TRAVEL_LIMIT_MS)
    arrived = (entry) => {
      if (entry?.depth !== target) return false
      done()
      return true
    }
    history.go(steps)
  })
}

function write(method: 'pushState' | 'replaceState', entry: HistoryEntry) {
  const guarded = entry.depth === 0 && method === 'replaceState' && isGuarded()
  try {
    history[method]({ page: entry, guarded }, '', addressOf(entry.url))
  } catch {
    // Some browsers refuse many changes in a short time; the next one brings the address back in step.
  }
}

const newKey = () => `${Date.now().toString(36)}${Math.random().toString(36).slice(2, 6)}`

/** Adds an entry above the current one. */
export function pushEntry(url: string): HistoryEntry {
  const entry = (current = { depth: current.depth + 1, url, key: newKey() })
  inOrder(() => write('pushState', entry))
  return entry
}

/** Puts an address in the place of the current entry. */
export function replaceEntry(url: string): HistoryEntry {
  const entry = (current = { depth: current.depth, url, key: newKey() })
  inOrder(() => write('replaceState', entry))
  return entry
}

/** Notes with the current entry which tab its page shows. */
export function noteTab(tab: string): HistoryEntry {
  const entry = (current = { ...current, tab })
  inOrder(() => write('replaceState', entry))
  return entry
}

/** Goes back to an entry below. */
export function returnToEntry(entry: HistoryEntry) {
  const steps = entry.depth - current.depth
  current = entry
  if (steps !== 0) inOrder(() => travel(steps, entry.depth))
}

/**
 * Goes back to the entry below, which the app no longer knows after a reload, and gives it; undefined where there is none
 * of the app.
 */
export function returnBelow(): Promise<HistoryEntry | undefined> {
  const depth = current.depth - 1
  return new Promise((resolve) => {
    if (depth <= GUARD_DEPTH) return resolve(undefined)
    inOrder(async () => {
      await travel(-1, depth)
      const entry = entryInBrowser()
      if (entry?.depth !== depth) return resolve(undefined)
      resolve((current = entry))
    })
  })
}

/** Goes back to the app's first entry and puts an address in its place. */
export function restartEntries(url: string): HistoryEntry {
  returnToEntry({ ...current, depth: 0 })
  return replaceEntry(url)
}

/** Undoes a travel of the user: the browser returns to the entry that the app still shows. */
export function refuseTravel(from?: HistoryEntry) {
  const steps = current.depth - (from?.depth ?? GUARD_DEPTH)
  if (steps !== 0) inOrder(() => travel(steps, current.depth))
}

/** Takes the entry that the user went to as the current one. */
export function acceptTravel(entry: HistoryEntry) {
  current = entry
}

/** Makes the entry of an address that the user typed one of the app's. */
export function claimTypedEntry(url: string): HistoryEntry {
  current = { ...current, depth: current.depth + 1 }
  return replaceEntry(url)
}

export interface HistoryListener {
  /** The user went to another entry of the app with the browser's buttons. */
  onTravel: (entry: HistoryEntry) => void
  /** The user went back from the first page. */
  onLeave: () => void
  /** The user typed another address. */
  onTypedAddress: (hash: string) => void
}

/** Takes the entry that the browser shows as the first one, and follows the browser's buttons from then on. */
export function startHistory(urlOf: (hash: string) => string, listener: HistoryListener) {
  const restored = entryInBrowser()
  if (restored && restored.depth > GUARD_DEPTH) current = restored
  else replaceEntry(urlOf(location.hash))

  hostWindow.addEventListener('popstate', () => {
    const entry = entryInBrowser()
    if (arrived?.(entry)) return
    if (!entry) listener.onTypedAddress(location.hash)
    else if (entry.depth === GUARD_DEPTH) listener.onLeave()
    else if (entry.key !== current.key) listener.onTravel(entry)
  })
  return current
}

/**
 * Puts an entry below the first page, so that a Back press there reaches the app before it leaves. Browsers skip an
 * entry that was added without a touch of the user, hence the wait for one.
 */
export function guardFirstEntry() {
  if (current.depth !== 0 || pendingCount > 0 || isGuarded()) return
  const entry = current
  history.replaceState({ page: { ...entry, depth: GUARD_DEPTH } }, '')
  history.pushState({ page: entry, guarded: true }, '', addressOf(entry.url))
}

/** Leaves the app for what the browser showed before it; where there is nothing before it, the app stays. */
export function leaveApp() {
  inOrder(() => history.go(-current.depth - (isGuarded() ? 2 : 1)))
}

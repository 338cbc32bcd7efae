import type { HistoryEntry } from '@/platform/pages/browser-history'

/**
 * Stands in for the browser's history where a test navigates: a frame of the test runner that really went back would
 * take the runner along.
 *
 * `vi.mock('@/platform/pages/browser-history', () => import('@/testing/still-history'))`
 */
let current: HistoryEntry = { depth: 0, url: '', key: '0' }
let lastKey = 0

const enter = (depth: number, url: string) => (current = { depth, url, key: String(++lastKey) })

export const pushEntry = (url: string) => enter(current.depth + 1, url)
export const replaceEntry = (url: string) => enter(current.depth, url)
export const noteTab = (tab: string) => (current = { ...current, tab })
export const restartEntries = (url: string) => enter(0, url)
export const claimTypedEntry = pushEntry
export const returnToEntry = (entry: HistoryEntry) => (current = entry)
export const acceptTravel = returnToEntry
export const startHistory = (urlOf: (hash: string) => string) => enter(0, urlOf(''))
export const returnBelow = async () => undefined
export const refuseTravel = () => {}
export const guardFirstEntry = () => {}
export const leaveApp = () => {}

import type { Breadcrumb } from '@/api/app-log'
import { pageStack } from '@/platform/pages/page-stack'
import { crashNote } from '@/utils/native-crash'
import { truncateText } from '@/utils/text'
import { MAX_PATH_CHARS } from './log-events'
import { isAppLogEnabled } from './log-queue'

const TRAIL_LENGTH = 20
const REPEAT_MS = 1000
const MAX_ACTION_CHARS = 128

let breadcrumbs: readonly Breadcrumb[] = []

/** The user's latest steps, oldest first. */
export const breadcrumbTrail = () => breadcrumbs

export function clearBreadcrumbs(): void {
  breadcrumbs = []
}

/** The route of the page on top, with a leading "/"; "" while none is open. */
export function currentPagePath(): string {
  const route = pageStack().at(-1)?.route
  return route ? `/${route}` : ''
}

/** Notes a step of the user for later log events; the same one within a second counts once. */
export function pushBreadcrumb(page: string, action: string): void {
  if (!isAppLogEnabled()) return
  const at = Date.now()
  const step = {
    at,
    page: truncateText(page, MAX_PATH_CHARS),
    action: truncateText(action, MAX_ACTION_CHARS),
  }
  const last = breadcrumbs.at(-1)
  if (last?.page === step.page && last.action === step.action && at - last.at < REPEAT_MS) return
  breadcrumbs = [...breadcrumbs, step].slice(-TRAIL_LENGTH)
  crashNote(step.at, step.page, step.action)
}

/** Notes what the user does on the page on top, as a verb and its object: "tap:contact". */
export function recordBreadcrumb(action: string): void {
  pushBreadcrumb(currentPagePath(), action)
}

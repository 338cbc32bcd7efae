import { openPage } from '@/platform/pages/navigation'
import { pageStack } from '@/platform/pages/page-stack'
import { parsePageUrl } from '@/platform/pages/page-url'
import { PAGE_LAUNCH } from '@/utils/page-paths'
import { createRepeatGuard } from '@/utils/repeat-guard'

const READY_CHECK_MS = 200
const MAX_EMPTY_CHECKS = 25

/**
 * Runs something that needs a page to stand on, as soon as one is there that stays: by default any but the launch page.
 * The fallback runs when no page comes at all.
 */
export function whenAppPageReady(
  run: () => void,
  fallback?: () => void,
  tries = 0,
  passingPages: readonly string[] = [PAGE_LAUNCH],
): void {
  const top = pageStack().at(-1)
  if (top && !passingPages.includes(`/${top.route}`)) return run()
  if (!top && tries >= MAX_EMPTY_CHECKS) return fallback?.()
  const nextTries = top ? tries : tries + 1
  setTimeout(() => whenAppPageReady(run, fallback, nextTries, passingPages), READY_CHECK_MS)
}

/** What names the record that a page shows. */
const RECORD_NAMES = ['id', 'conversationId']

function isShown(url: string): boolean {
  const { route, query } = parsePageUrl(url)
  const top = pageStack().at(-1)
  return (
    top?.route === route &&
    RECORD_NAMES.some((name) => query[name] !== undefined && query[name] === top.query[name])
  )
}

const isRepeatedUrl = createRepeatGuard()

/** Opens a page unless it is the one in sight or was opened a moment ago. */
export function openPageOnce(url: string): void {
  if (isShown(url) || isRepeatedUrl(url)) return
  void openPage(url)
}

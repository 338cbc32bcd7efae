import { pageStack } from '@/platform/pages/page-stack'
import { shownTab } from '../shell/shell-tabs'

/**
 * Remembers which page and tab the user is at. Ask again once a call has come back: no page may open on top of what he has
 * gone to meanwhile, nor after the second of two taps.
 *
 * `const isStillHere = markPlace()`
 */
export function markPlace(): () => boolean {
  const [page, tab] = [pageStack().at(-1), shownTab()]
  // There is no tab in sight while the whole app is out of it.
  return () => pageStack().at(-1) === page && [tab, ''].includes(shownTab())
}

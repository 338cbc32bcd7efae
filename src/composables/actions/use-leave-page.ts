import { goBack, relaunch, replacePage } from '@/platform/pages/navigation'
import { usePage } from '@/platform/pages/page-hooks'
import { stack } from '@/platform/pages/page-stack'
import { shellOf } from '@/utils/page-paths'
import { sleep } from '@/utils/sleep'

/**
 * Gives the way out of the calling page: back, or home when nothing lies below, unless `openFirst` opens something
 * else. It does nothing once the user has gone on by himself. An action that ends with it stays busy until the page is
 * gone, so that nothing is sent twice.
 *
 * `await publish(car); showToast(…); await leavePage(1200)`
 *
 * With an address, what stands there takes the place of the page: `await leavePage(0, pageUrl(…))`.
 */
export function useLeavePage(openFirst?: () => unknown) {
  const page = usePage()
  const openShell = () => relaunch(shellOf(page?.route ?? ''))

  return async function leavePage(afterMs = 0, to = ''): Promise<void> {
    if (afterMs > 0) await sleep(afterMs)
    if (stack.value.at(-1) !== page) return
    if (to) await replacePage(to)
    else if (!(await goBack())) await (openFirst ?? openShell)()
  }
}

import { watch } from 'vue'
import { goBack, relaunch, replacePage } from '@/platform/pages/navigation'
import { usePage } from '@/platform/pages/page-hooks'
import { stack } from '@/platform/pages/page-stack'
import { PAGE_CALL, shellOf } from '@/utils/page-paths'
import { sleep } from '@/utils/sleep'

/**
 * Gives the way out of the calling page: back, or home when nothing lies below, unless `openFirst` opens something
 * else. It does nothing once the user has gone on by himself; a call that has come over the page is waited for. An action
 * that ends with it stays busy until the page is gone, so that nothing is sent twice.
 *
 * `await publish(car); showToast(…); await leavePage(1200)`
 *
 * With an address, what stands there takes the place of the page: `await leavePage(0, pageUrl(…))`.
 */
export function useLeavePage(openFirst?: () => unknown) {
  const page = usePage()
  const openShell = () => relaunch(shellOf(page?.route ?? ''))
  const pageAbove = () => stack.value[stack.value.indexOf(page!) + 1]

  return async function leavePage(afterMs = 0, to = ''): Promise<void> {
    if (afterMs > 0) await sleep(afterMs)
    while (`/${pageAbove()?.route}` === PAGE_CALL)
      await new Promise((resolve) => watch(pageAbove, resolve, { once: true }))
    if (stack.value.at(-1) !== page) return
    if (to) await replacePage(to)
    else if (!(await goBack())) await (openFirst ?? openShell)()
  }
}

import { appAddress } from './app-address'
import { hostWindow } from './host'
import { isAnythingUnsaved } from './pages/unsaved-pages'

/**
 * Starts the app anew, at the page that is open, when the server has another build of it than the one that runs: the
 * code of pages that were not opened yet is gone then. False when it has not, or cannot be asked, and while a page below
 * holds what was typed: it would be lost.
 */
export async function restartAfterUpdate(): Promise<boolean> {
  if (isAnythingUnsaved()) return false
  const script = document.querySelector('script[type=module][src]')?.getAttribute('src')
  const answer = await fetch(appAddress(), { cache: 'no-store' }).catch(() => undefined)
  if (!script || !answer?.ok || (await answer.text()).includes(script)) return false
  hostWindow.location.reload()
  return true
}

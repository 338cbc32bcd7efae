import { appAddress } from './app-address'
import { hostWindow } from './host'

/**
 * Starts the app anew, at the page that is open, when the server has another build of it than the one that runs: the
 * code of pages that were not opened yet is gone then. False when it has not, or cannot be asked.
 */
export async function restartAfterUpdate(): Promise<boolean> {
  const script = document.querySelector('script[type=module][src]')?.getAttribute('src')
  const answer = await fetch(appAddress(), { cache: 'no-store' }).catch(() => undefined)
  if (!script || !answer?.ok || (await answer.text()).includes(script)) return false
  hostWindow.location.reload()
  return true
}

import { getCurrentScope, onScopeDispose } from 'vue'
import { onNetworkReturn } from './network-return'

const AGAIN_MS = 3000

/**
 * Loads again what was lost: once by itself, as a bad line loses one thing and brings the next, and each time the network
 * returns. Gives the function to call at the loss; for the lifetime of the calling component.
 */
export function useSecondTry(isLost: () => boolean, load: () => void): () => void {
  const scope = getCurrentScope()!
  let timer: ReturnType<typeof setTimeout> | undefined
  const loadLost = () => {
    if (isLost()) load()
  }
  onScopeDispose(onNetworkReturn(loadLost))
  onScopeDispose(() => clearTimeout(timer))
  return () => {
    if (scope.active) timer ??= setTimeout(loadLost, AGAIN_MS)
  }
}

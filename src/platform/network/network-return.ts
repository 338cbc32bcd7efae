import { attempt } from '../attempt'

const listeners = new Set<() => void>()
/**
 * When the last request failed, by the page's clock, which stands still for a moment: what begins at once has the same
 * time.
 */
let lostAt = Infinity

function tell() {
  lostAt = Infinity
  for (const listener of [...listeners]) attempt(listener)
}

globalThis.window?.addEventListener('online', tell)

/** Runs each time there is a network again, until the returned function is called. */
export function onNetworkReturn(listener: () => void): () => void {
  listeners.add(listener)
  return () => listeners.delete(listener)
}

/** Settles when there is a network again, and after that many milliseconds at the latest. */
export function networkReturnWithin(ms: number): Promise<void> {
  return new Promise((resolve) => {
    const end = () => {
      stop()
      clearTimeout(timer)
      resolve()
    }
    const stop = onNetworkReturn(end)
    const timer = setTimeout(end, ms)
  })
}

/**
 * Each request tells how it went: a phone can be in a network that leads nowhere, of which the browser says nothing. What
 * was under way when another one failed proves no return: one address alone can be out of reach, and whoever listens
 * would ask it again and again.
 */
export function noteRequest(cameThrough: boolean, begunAt: number) {
  if (!cameThrough) lostAt = performance.now()
  else if (begunAt >= lostAt) tell()
}

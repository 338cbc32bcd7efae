import { attempt } from '../attempt'

const listeners = new Set<() => void>()
let isLost = false

function tell() {
  isLost = false
  for (const listener of [...listeners]) attempt(listener)
}

globalThis.window?.addEventListener('online', tell)

/** Runs each time there is a network again, until the returned function is called. */
export function onNetworkReturn(listener: () => void): () => void {
  listeners.add(listener)
  return () => listeners.delete(listener)
}

/** Each request tells how it went: a phone can be in a network that leads nowhere, of which the browser says nothing. */
export function noteRequest(cameThrough: boolean) {
  if (!cameThrough) isLost = true
  else if (isLost) tell()
}

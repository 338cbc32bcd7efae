/** Runs each time the device has a network again, until the returned function is called. */
export function onNetworkReturn(listener: () => void): () => void {
  window.addEventListener('online', listener)
  return () => window.removeEventListener('online', listener)
}

/** Runs each time the device has a network again. */
export function onNetworkReturn(listener: () => void): void {
  window.addEventListener('online', listener)
}

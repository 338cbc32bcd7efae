const LONG_MS = 400

/** One long vibration; a device that cannot vibrate stays still. */
export function vibrate(): void {
  navigator.vibrate?.(LONG_MS)
}

export type NetworkType = 'wifi' | '4g' | '3g' | '2g' | 'offline' | 'unknown'

interface Connection {
  type?: string
  effectiveType?: string
}

/** How the device is connected, as far as the browser tells. */
export function networkType(): NetworkType {
  if (!navigator.onLine) return 'offline'
  const { type, effectiveType } = (navigator as { connection?: Connection }).connection ?? {}
  if (type === 'wifi') return 'wifi'
  if (type !== 'cellular') return 'unknown'
  return effectiveType === '4g' || effectiveType === '3g' ? effectiveType : '2g'
}

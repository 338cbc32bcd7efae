import { hasExpired } from '@/api/object-address'
import { absoluteImageOrEmpty, tryResolveImageUrl } from '@/api/object-storage'

/** The addresses that keys were given, so that a picture drawn again needs no call. */
const kept = new Map<string, string>()
/** Pictures of one key that are drawn together share a call. */
const underWay = new Map<string, Promise<string>>()

/** Where the picture loads, as far as that is known without a call; otherwise "". A path of the device or the app stays. */
export function knownImageUrl(picture: string, width?: number): string {
  if (/^(\/|blob:|data:)/.test(picture)) return picture
  const url = kept.get(picture)
  return url && !hasExpired(url) ? url : absoluteImageOrEmpty(picture, width)
}

async function signKey(key: string): Promise<string> {
  const url = await tryResolveImageUrl(key)
  if (url) kept.set(key, url)
  underWay.delete(key)
  return url
}

/** Where the picture of a record loads, given its key or address; "" when there is none. */
export async function findImageUrl(picture: string, width?: number): Promise<string> {
  const url = knownImageUrl(picture, width)
  if (url || !picture) return url
  const call = underWay.get(picture) ?? signKey(picture)
  underWay.set(picture, call)
  return call
}

/** Drops an address that did not open, unless the key has another by now. */
export function forgetImageUrl(picture: string, url: string): void {
  if (kept.get(picture) === url) kept.delete(picture)
}

import { backendNow } from '@/utils/backend-clock'
import { API_BASE_URL, OSS_PUBLIC_HOST_SUFFIX, OWN_OSS_BUCKETS } from '@/utils/settings'

/** The storage provider resizes a picture whose address says so. */
const OSS_PROCESS_PARAM = 'x-oss-process'
const SIGNED_URL_MARKERS = ['Expires=', 'OSSAccessKeyId=', 'Signature=', 'X-Amz-']

/** Records hold addresses and object keys in one field. Only what a browser may open counts as an address. */
export function isHttpUrl(keyOrAddress: string): boolean {
  return /^https?:\/\//i.test(keyOrAddress)
}

const hostOf = (address: string) => /:\/\/([^/?#]*)/.exec(address)?.[1] ?? ''

/** Whether the address lies in one of the app's own buckets. */
export function isOwnBucketUrl(address: string): boolean {
  return OWN_OSS_BUCKETS.includes(hostOf(address).split('.')[0]!)
}

/** Whether the address carries a signature, which a change would break. */
export function isSignedUrl(address: string): boolean {
  return SIGNED_URL_MARKERS.some((marker) => address.includes(marker))
}

const isProcessed = (address: string) => address.includes(`${OSS_PROCESS_PARAM}=`)

/** Whether the time until which the address opens is over. */
export function hasExpired(address: string): boolean {
  const expires = Number(/Expires=(\d*)/.exec(address)?.[1])
  return expires > 0 && backendNow() >= expires * 1000
}

/** Whether an address of the app's own buckets no longer opens: its signature has run out, or it never had one. */
export function needsResign(address: string): boolean {
  if (!isOwnBucketUrl(address)) return false
  return isSignedUrl(address) ? hasExpired(address) : !isProcessed(address)
}

/** The object key of an address in the app's own buckets; any other text stays as it is. */
export function ossKeyFromUrl(address: string): string {
  const [, path] = /:\/\/[^/?#]*\/+([^?]*)/.exec(address) ?? []
  if (path === undefined || !isOwnBucketUrl(address)) return address
  try {
    return decodeURIComponent(path)
  } catch {
    return path
  }
}

const withoutHostAndQuery = (address: string) => address.replace(/^\w+:\/\/[^/]*|\?.*/g, '')

/** A file is sent with its key and comes back with an address that ends with it, signed anew each day. */
export function isSameFile(one: string, other: string): boolean {
  const [a, b] = [withoutHostAndQuery(one), withoutHostAndQuery(other)]
  return a.endsWith(b) || b.endsWith(a)
}

/** The address of a picture on the provider's public hosts at a width; any other address stays as it is. */
export function resizedUrl(address: string, width: number): string {
  if (!hostOf(address).endsWith(OSS_PUBLIC_HOST_SUFFIX) || isSignedUrl(address)) return address
  const secure = address.replace(/^http:/, 'https:')
  if (isProcessed(secure)) return secure
  const process = `${OSS_PROCESS_PARAM}=image/resize,w_${Math.round(width)}/quality,q_80`
  return `${secure}${secure.includes('?') ? '&' : '?'}${process}`
}

/** Where a document can be opened at once: its address, or that of the backend's proxy for a key. "" for none. */
export function ossProxyUrl(keyOrAddress: string): string {
  if (!keyOrAddress || isHttpUrl(keyOrAddress)) return keyOrAddress
  return `${API_BASE_URL}/common/oss/proxy?key=${encodeURIComponent(keyOrAddress)}`
}

import type { Backend } from '../core/backend'
import { DAY } from '../core/clock'
import { malformed } from '../core/failures'
import { textUpTo, type Reader } from '../core/readers'
import { isSame, sign } from '../core/secrets'

/** Object keys that name a picture to draw, where others name an uploaded file. */
export const DRAWN = 'drawn/'

/** Drawn pictures are no secret; their addresses say "signed for good", which readers take as it is. */
const FOR_GOOD = 4102444800

/** Until the end of tomorrow: an address stays the same for a day, so that browsers keep the file. */
const expiryFrom = ({ clock }: Backend) => (Math.floor(clock.now() / 1000 / DAY) + 2) * DAY

export function fileAddress(backend: Backend, origin: string, key: string): string {
  if (!key) return ''
  const path = `${origin}/files/${encodeURI(key)}`
  if (key.startsWith(DRAWN)) return `${path}?Expires=${FOR_GOOD}`
  const expires = expiryFrom(backend)
  return `${path}?Expires=${expires}&Signature=${sign(backend, 'file', key, expires)}`
}

/** Makes the addresses of pictures for the records of a reply. */
export const pictureAddress =
  (call: Backend & { origin: string }) =>
  (key: string): string =>
    fileAddress(call, call.origin, key)

export const isAddressValid = (
  backend: Backend,
  key: string,
  { Expires = '', Signature = '' }: { Expires?: string; Signature?: string },
): boolean =>
  Number(Expires) * 1000 > backend.clock.now() &&
  isSame(Signature, sign(backend, 'file', key, Expires))

/** The key of what a record was sent with: a key, or an address of ours. */
export function fileKey(keyOrAddress: string): string {
  const [, path] = /^https?:\/\/[^/]+\/files\/([^?#]+)/.exec(keyOrAddress) ?? []
  try {
    return path ? decodeURIComponent(path) : keyOrAddress
  } catch {
    throw malformed('No address of a file')
  }
}

const LONGEST_KEY = 100

/**
 * Reads the picture or file of a record, whose key is what a record keeps. Other addresses are refused: whoever looks at
 * the record would call that server. So are texts that are no key: a page of records has thousands of them.
 */
export const fileOf: Reader<string> = (value, name) => {
  const key = textUpTo(LONGEST_KEY)(fileKey(textUpTo(2000)(value, name)), name)
  if (/^(\w+:)?\/\//.test(key)) throw malformed(`${name}: no address of a file`)
  return key
}

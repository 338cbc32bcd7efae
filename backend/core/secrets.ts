import {
  createCipheriv,
  createDecipheriv,
  createHash,
  createHmac,
  randomBytes,
  timingSafeEqual,
} from 'node:crypto'

/** A long random text: tokens, and the keys of files. */
export const randomKey = (): string => randomBytes(24).toString('base64url')

/** What is kept of a token: enough to know it again, not enough to use it. */
export const fingerprint = (token: string): string =>
  createHash('sha256').update(token).digest('base64url')

/** Proves that this backend has issued the parts, for that purpose. */
export const sign = (
  { secret }: { secret: string },
  purpose: string,
  ...parts: (string | number)[]
) =>
  createHmac('sha256', secret)
    .update([purpose, ...parts].join('\n'))
    .digest('base64url')

export function isSame(a: string, b: string): boolean {
  const [left, right] = [Buffer.from(a), Buffer.from(b)]
  return left.length === right.length && timingSafeEqual(left, right)
}

const CIPHER = 'aes-256-gcm'
const IV_BYTES = 12
const TAG_BYTES = 16

const cipherKey = (key: string) => createHash('sha256').update(key).digest()

/** Locks a text with a long random key that is not kept beside it. */
export function seal(key: string, text: string): string {
  const iv = randomBytes(IV_BYTES)
  const cipher = createCipheriv(CIPHER, cipherKey(key), iv)
  const locked = [cipher.update(text, 'utf8'), cipher.final()]
  return Buffer.concat([iv, cipher.getAuthTag(), ...locked]).toString('base64url')
}

export function unseal(key: string, sealed: string): string {
  const bytes = Buffer.from(sealed, 'base64url')
  const textStart = IV_BYTES + TAG_BYTES
  const decipher = createDecipheriv(CIPHER, cipherKey(key), bytes.subarray(0, IV_BYTES))
  decipher.setAuthTag(bytes.subarray(IV_BYTES, textStart))
  return decipher.update(bytes.subarray(textStart), undefined, 'utf8') + decipher.final('utf8')
}

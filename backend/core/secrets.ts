import { createHash, createHmac, randomBytes, timingSafeEqual } from 'node:crypto'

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

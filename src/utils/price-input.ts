import { parseAmountText, plainNumberText } from './typed-number'

const MAX_LENGTH = 12
const HUNDREDTHS = /^([\d,]*\.\d\d)\d+$/

/**
 * What a typed or pasted text has of a price with two decimals at most. Commas stay: whether one marks thousands or
 * decimals shows only by what follows. So does what is no price, since a part of it would be another one.
 */
export function sanitizePriceInput(typed: string): string {
  const plain = plainNumberText(typed).replace(/[^\d.,]/g, '')
  if (plain === '.' || plain === ',') return ''
  const price = plain.replace(HUNDREDTHS, '$1')
  return Number.isNaN(parseAmountText(price)) ? price : price.slice(0, MAX_LENGTH)
}

/** The price in the text: 0 when it is empty, NaN when it holds none. */
export const parsePriceInput = (text: string): number => (text ? parseAmountText(text) : 0)

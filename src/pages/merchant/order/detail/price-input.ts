import { parseAmountText, plainNumberText } from '@/utils/typed-number'

const MAX_LENGTH = 12

/**
 * What a typed or pasted text has of a price with two decimals at most. Commas stay: whether one marks thousands or
 * decimals shows only by what follows.
 */
export function sanitizePriceInput(typed: string): string {
  const plain = plainNumberText(typed)
    .replace(/[^\d.,]/g, '')
    .replace(/^[.,]+/, '')
  const [whole = '', ...rest] = plain.split('.')
  const decimals = rest.join('').replaceAll(',', '').slice(0, 2)
  return (rest.length ? `${whole}.${decimals}` : whole).slice(0, MAX_LENGTH)
}

/** The price in the text, 0 when there is none. */
export const parsePriceInput = (text: string): number => parseAmountText(text) || 0

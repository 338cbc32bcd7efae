import { parseMoneyText } from '@/utils/typed-number'

/** With a point or a comma, which one it is shows only by what follows: "1,2" may become "1,200". */
const PRICE_SO_FAR = /^\d+(,\d{3})*([.,]\d{0,2})?$/

export const PRICE_MAX_LENGTH = 12

/** What a typed or pasted text has of a price with two decimals at most. */
export const sanitizePriceInput = (typed: string): string =>
  [...typed].reduce(
    (kept, character) => (PRICE_SO_FAR.test(kept + character) ? kept + character : kept),
    '',
  )

/** The price in the text, 0 when there is none. */
export const parsePriceInput = (text: string): number => parseMoneyText(text) || 0

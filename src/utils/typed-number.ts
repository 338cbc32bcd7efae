/** A typed number in plain digits and points, without blanks: Chinese keyboards write "１２。５" for 12.5. */
export const plainNumberText = (typed: string): string =>
  typed.normalize('NFKC').replaceAll('。', '.').replace(/\s/g, '')

/** The number that a typed text begins with, NaN when it begins with none. A comma counts as a point, as Russians write it. */
export function parseDecimalText(typed: string): number {
  const plain = plainNumberText(typed).replace(',', '.')
  return Number(/^-?(\d+\.?\d*|\.\d+)/.exec(plain)?.[0])
}

/** A comma that one or two last digits follow is a decimal one, any other marks thousands. */
const THOUSANDS_MARK = /,(?!\d{1,2}(?!\d|[.,]\d))/g

/** A typed sum or count: "1,200" is 1200, "12,50" is 12.5. */
export const parseAmountText = (typed: string): number =>
  parseDecimalText(plainNumberText(typed).replace(THOUSANDS_MARK, ''))

/** For fields in which 0 is as good as nothing. */
export const isPositiveNumberText = (typed: string): boolean => parseDecimalText(typed) > 0

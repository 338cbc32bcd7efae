/**
 * The number that a typed text begins with, NaN when it begins with none. A comma counts as a point: the Russian
 * keyboard for numbers has no other. Blanks between the digits don't matter.
 */
export function parseDecimalText(typed: string): number {
  const plain = typed.replace(/\s/g, '').replace(',', '.')
  return Number(/^-?(\d+\.?\d*|\.\d+)/.exec(plain)?.[0])
}

/** A typed sum of money. A comma before three digits marks thousands: "1,200" is 1200, "12,50" is 12.5. */
export const parseMoneyText = (typed: string): number =>
  parseDecimalText(typed.replace(/,(?=\d{3}(?!\d))/g, ''))

/** For fields in which 0 is as good as nothing. */
export const isPositiveNumberText = (typed: string): boolean => parseDecimalText(typed) > 0

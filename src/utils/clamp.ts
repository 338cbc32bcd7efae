/** The value, or the bound that it lies beyond; the lower one where there is no room between them. */
export const clamp = (value: number, min: number, max: number): number =>
  Math.max(min, Math.min(value, max))

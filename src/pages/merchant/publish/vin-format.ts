/** No I, O and Q, which look like 1 and 0. */
const VIN = /^[A-HJ-NPR-Z\d]{17}$/

/** A VIN as it is looked up, and as the platform takes it: in capitals. */
export const normalizeVin = (typed: string): string => typed.trim().toUpperCase()

export const isVinFormat = (typed: string): boolean => VIN.test(normalizeVin(typed))

const WEIGHTS = [8, 7, 6, 5, 4, 3, 2, 10, 0, 9, 8, 7, 6, 5, 4, 3, 2]
const VALUES: Record<string, number> = {
  ...{ A: 1, B: 2, C: 3, D: 4, E: 5, F: 6, G: 7, H: 8, J: 1, K: 2, L: 3, M: 4, N: 5, P: 7, R: 9 },
  ...{ S: 2, T: 3, U: 4, V: 5, W: 6, X: 7, Y: 8, Z: 9 },
}

/** The character that stands ninth in a VIN and follows from the others. */
export function vinCheckDigit(vin: string): string {
  const sum = [...vin].reduce(
    (total, character, index) => total + (VALUES[character] ?? Number(character)) * WEIGHTS[index]!,
    0,
  )
  return sum % 11 === 10 ? 'X' : String(sum % 11)
}

export const isVin = (vin: string): boolean =>
  /^[A-HJ-NPR-Z0-9]{17}$/.test(vin) && vinCheckDigit(vin) === vin[8]

/** Puts the check digit into a VIN whose ninth character is still open. */
export const completeVin = (vin: string): string =>
  vin.slice(0, 8) + vinCheckDigit(vin) + vin.slice(9)

import { plainFigures } from '@/utils/typed-number'

const VIN_LENGTH = 17

/** No I, O and Q, which look like 1 and 0. */
const VIN = /^[A-HJ-NPR-Z\d]{17}$/

/** Finds the VIN in what was typed or pasted, also with blanks in it or with its label: "车架号：LSJ…". */
export function readVin(typed: string): string {
  const text = plainFigures(typed)
  // No VIN holds an I, and so not this word.
  const closed = text.replace(/\s|vin/gi, '')
  const words = [text, closed].flatMap((form) => form.match(/[a-z\d]+/gi) ?? [])
  return words.find(({ length }) => length === VIN_LENGTH) ?? closed.slice(0, VIN_LENGTH)
}

/** A VIN as it is looked up, and as the platform takes it: in capitals. */
export const normalizeVin = (typed: string): string => typed.trim().toUpperCase()

export const isVinFormat = (typed: string): boolean => VIN.test(normalizeVin(typed))

/** What a character counts is the last digit of its place. */
const COUNTS = '0123456789_ABCDEFGH__JKLMN_P_R__STUVWXYZ'
const WEIGHTS = [8, 7, 6, 5, 4, 3, 2, 10, 0, 9, 8, 7, 6, 5, 4, 3, 2]

/** Whether the ninth character of a VIN follows from the others, as it does everywhere but in Europe. */
export function hasCheckDigit(typed: string): boolean {
  const vin = normalizeVin(typed)
  const sum = WEIGHTS.reduce(
    (total, weight, index) => total + (COUNTS.indexOf(vin[index]!) % 10) * weight,
    0,
  )
  return vin[8] === '0123456789X'[sum % 11]
}

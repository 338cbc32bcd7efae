/*
 * Checks how a VIN is found in typed or pasted text, and that its format and its check digit are
 * judged apart.
 */
import { expect, test } from 'vitest'
import { hasCheckDigit, isVinFormat, readVin } from './vin-format'

const VIN = 'LSJ1301B2PH166431'

test.each([
  [VIN, VIN],
  ['车架号：LSJ1301B2PH166431', VIN],
  ['VIN: LSJ1301B2PH166431, 2023', VIN],
  ['Frame no.\tLSJ 1301 B2PH 166431', VIN],
  ['VIN LSJ 1301 B2PH 166431', VIN],
  ['Выпуск 2023, VIN-код lsj1301b2ph166431', VIN.toLowerCase()],
  ['ＬＳＪ１３０１Ｂ２ＰＨ１６６４３１', VIN],
  // What is being typed stays, and ends where a VIN does.
  [' lsj1301', 'lsj1301'],
  [`${VIN}9`, VIN],
  ['', ''],
])('"%s" is read as "%s"', (text, vin) => {
  expect(readVin(text)).toBe(vin)
})

// In the fourth row the last two digits have changed places: the weighted sum falls from 310 to
// 308 and its remainder by 11 from 2 to 0, while the ninth character is still 2.
test.each([
  [VIN, true, true],
  ['lsj1301b2ph166431', true, true],
  ['1M8GDM9AXKP042788', true, true],
  ['LSJ1301B2PH166413', true, false],
  ['WVWZZZ1KZAW000001', true, false],
  ['LSJ1301B2PH16643O', false, false],
])('%s is written as a VIN: %s, with the right check digit: %s', (vin, isFormat, isRight) => {
  expect([isVinFormat(vin), isFormat && hasCheckDigit(vin)]).toEqual([isFormat, isRight])
})

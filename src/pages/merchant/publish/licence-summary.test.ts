/*
 * Feeds partial recognition results through `summarizeLicence` and checks the order of the fields,
 * the reasons to look again and the fallback for the VIN.
 */
import { expect, test } from 'vitest'
import { LicenceOcrResult } from '@/api/licence'
import { fillHoles } from '@/utils/record'
import { recognizedCount, summarizeLicence } from './licence-summary'

const VIN = 'LW433B12XP1048213'
const GOOD = { value: VIN, lengthOk: true, charsOk: true, checkDigitPassed: true }

/**
 * `fillHoles` completes the result, so a case names only what matters to it.
 */
const read = (result: object) => summarizeLicence(fillHoles(result, LicenceOcrResult))

test('fields come in their order, without those that could not be read', () => {
  const fields = { owner: { value: ' Chen ' }, plateNo: { value: 'A·1' }, model: { value: ' ' } }
  // The address has no value and the model only a blank, so both drop out; the VIN is no listed
  // field.
  const summary = read({ vin: GOOD, fields: { ...fields, address: {}, vin: { value: VIN } } })
  expect(summary).toMatchObject({
    vin: VIN,
    fields: [
      { key: 'plateNo', value: 'A·1' },
      { key: 'owner', value: 'Chen' },
    ],
    reviewKeys: [],
  })
  expect(recognizedCount(summary)).toBe(3)
})

// A single candidate is no choice, so only a second one raises a doubt. A blank VIN gives
// `missing` alone, although its other checks passed.
test.each([
  [{ ...GOOD, candidates: [VIN] }, []],
  [{ ...GOOD, candidates: [VIN, 'LW433B12XP1048214'] }, ['candidates']],
  [{ ...GOOD, corrected: true }, ['corrected']],
  [{ value: VIN }, ['length', 'chars', 'checkDigit']],
  [{ ...GOOD, value: ' ' }, ['missing']],
])('%j asks for %j', (vin, reviewKeys) => {
  expect(read({ vin }).reviewKeys).toEqual(reviewKeys)
  expect(read({ vin, warnings: ['small'] }).reviewKeys).toEqual([...reviewKeys, 'warnings'])
})

test('the field stands in for a VIN that the check lacks', () => {
  const { vin, reviewKeys } = read({
    fields: { vin: { value: ` ${VIN} ` } },
    vin: { ...GOOD, value: '' },
  })
  // The check's flags are applied to the VIN from the field, too.
  expect([vin, reviewKeys]).toEqual([VIN, []])
})

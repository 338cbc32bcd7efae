/*
 * Checks the step rules from both ends: a form with nothing in it against one with everything,
 * then single fields, region levels and photos changed one at a time. Each case spreads
 * `filledSnapshot` and replaces a part, so whatever is reported comes from that part alone.
 */
import { expect, test } from 'vitest'
import { typed } from './publish-values'
import { firstIncompleteStep, missingFieldsOfStep, missingMessage } from './required-fields'
import { emptySnapshot, filledSnapshot, photo } from './testing'

test('an empty form lacks everything that is required, a listing nothing', () => {
  const missing = [0, 1, 2, 3].map((step) => missingFieldsOfStep(step, emptySnapshot))
  // The last step has four required keys but counts 1, because of the photos just the first fault
  // is told.
  expect(missing.map(({ length }) => length)).toEqual([7, 4, 5, 1])
  expect(missing[0]![0]).toBe('title')
  expect(firstIncompleteStep(emptySnapshot)).toBe(0)
  expect(firstIncompleteStep(filledSnapshot)).toBe(-1)
})

test.each([
  ['year', '1989', 'merchantPublish.errYear'],
  ['year', '1990', undefined],
  ['year', 'new', 'common.errFigure'],
  ['price', '0', 'merchantPublish.errPrice'],
  ['price', '', 'merchantPublish.errPrice'],
  ['price', '9.9312.8', 'common.errFigure'],
  ['price', '0,01', undefined],
  ['mileage', '', undefined],
  ['mileage', '3.5.2', 'common.errFigure'],
  ['suggestedPrice', '9,9312,8', 'common.errFigure'],
  ['vin', '', 'merchantPublish.errVin'],
  ['vin', 'LW433B12XP104821', 'merchantPublish.errVinFormat'],
  ['vin', ' lw433b12xp1048213', undefined],
] as const)('%s "%s" is refused with %s', (key, text, message) => {
  // `mileage` and `suggestedPrice` are not required, so "" passes; they turn up only when their
  // text is no figure. `year` "new" is both missing and wrong, yet is expected once.
  const snapshot = { ...filledSnapshot, values: { ...filledSnapshot.values, [key]: typed(text) } }
  const missing = missingFieldsOfStep(0, snapshot)
  expect(missing).toEqual(message ? [key] : [])
  // An accepted text gives an empty list, whose first item is undefined, like the message in its
  // row.
  expect(missing.map((wrong) => missingMessage(wrong, snapshot))[0]).toBe(message)
})

test('a province is asked for only where there are any', () => {
  const values = { ...filledSnapshot.values, provinceCode: typed('') }
  const regionLevelKeys = ['countryCode', 'cityCode'] as const
  expect(missingFieldsOfStep(2, { ...filledSnapshot, values })).toEqual(['provinceCode'])
  expect(missingFieldsOfStep(2, { ...filledSnapshot, values, regionLevelKeys })).toEqual([])
})

test('of the photos one fault is told at a time', () => {
  const uploading = photo({ key: '', status: 'uploading' })
  const failed = photo({ key: '', status: 'error' })
  const side = photo({ category: 'side' })
  // The first pair has three faults at once: an upload under way, a failed one, and no cover,
  // since neither photo has a key. They come out in the order of the required keys.
  const missing = [[uploading, failed], [failed, side], [side], [side, photo()]].map((images) =>
    missingFieldsOfStep(3, { ...filledSnapshot, images }),
  )
  expect(missing).toEqual([['imagesUploading'], ['imagesFailed'], ['mainImage'], []])
})

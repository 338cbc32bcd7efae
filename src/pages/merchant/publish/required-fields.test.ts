import { expect, test } from 'vitest'
import { typed } from './publish-values'
import { firstIncompleteStep, missingFieldsOfStep } from './required-fields'
import { emptySnapshot, filledSnapshot, photo } from './testing'

test('an empty form lacks everything that is required, a listing nothing', () => {
  const missing = [0, 1, 2, 3].map((step) => missingFieldsOfStep(step, emptySnapshot))
  expect(missing.map(({ length }) => length)).toEqual([7, 4, 5, 1])
  expect(missing[0]![0]).toBe('title')
  expect(firstIncompleteStep(emptySnapshot)).toBe(0)
  expect(firstIncompleteStep(filledSnapshot)).toBe(-1)
})

test.each([
  ['year', '1989', true],
  ['year', '1990', false],
  ['year', 'new', true],
  ['price', '0', true],
  ['price', 'much', true],
  ['price', '0,01', false],
] as const)('%s "%s" is missing: %s', (key, text, isMissing) => {
  const values = { ...filledSnapshot.values, [key]: typed(text) }
  expect(missingFieldsOfStep(0, { ...filledSnapshot, values })).toEqual(isMissing ? [key] : [])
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
  const missing = [[uploading, failed], [failed, side], [side], [side, photo()]].map((images) =>
    missingFieldsOfStep(3, { ...filledSnapshot, images }),
  )
  expect(missing).toEqual([['imagesUploading'], ['imagesFailed'], ['mainImage'], []])
})

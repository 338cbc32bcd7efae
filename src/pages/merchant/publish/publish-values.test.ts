/*
 * Starts from a form in which the brand and region chains are full, applies the changed keys and
 * expects that just the levels below them are emptied, while the rest stays as it was.
 */
import { expect, test } from 'vitest'
import type { PublishFieldKey } from './publish-fields'
import { applyValues, typed, type PublishValues } from './publish-values'

const all: PublishValues = Object.fromEntries(
  ['brand', 'series', 'model', 'countryCode', 'provinceCode', 'cityCode', 'districtCode'].map(
    (key) => [key, { code: key, text: key }],
  ),
)

test.each<[changed: PublishFieldKey[], emptied: PublishFieldKey[]]>([
  [['brand'], ['series', 'model']],
  [['brand', 'series'], ['model']],
  [
    ['series', 'cityCode'],
    ['model', 'districtCode'],
  ],
  [['countryCode'], ['provinceCode', 'cityCode', 'districtCode']],
  [['model', 'districtCode', 'title'], []],
])('a change of %j empties %j', (changed, emptied) => {
  const updates = Object.fromEntries(changed.map((key) => [key, typed('new')]))
  // Emptied means present with a blank code and text: a key that was deleted would fail here.
  const emptyOnes = Object.fromEntries(emptied.map((key) => [key, typed('')]))
  expect(applyValues(all, updates)).toEqual({ ...all, ...updates, ...emptyOnes })
})

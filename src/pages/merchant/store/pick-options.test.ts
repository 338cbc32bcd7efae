/*
 * Checks that `groupPickOptions` keeps the incoming order, so B stands before A here, and leaves
 * out letters without a match.
 */
import { expect, test } from 'vitest'
import { groupPickOptions } from './pick-options'

const option = (label: string, letter?: string) => ({ value: label, label, letter })

test('options stand under their letters, and are found by a part of their name', () => {
  const brands = [option('BMW', 'B'), option('Audi', 'A'), option('BYD', 'B')]
  const found = (typed: string) =>
    groupPickOptions(brands, typed).map(({ letter, items }) => [
      letter,
      ...items.map((i) => i.label),
    ])
  expect(found('')).toEqual([
    ['B', 'BMW', 'BYD'],
    ['A', 'Audi'],
  ])
  expect(found(' bm ')).toEqual([['B', 'BMW']])
  expect(found('x')).toEqual([])
  // An option without a letter is grouped under the empty one rather than dropped.
  expect(groupPickOptions([option('Russia')], '')[0]!.letter).toBe('')
})

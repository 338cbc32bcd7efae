/*
 * Checks how variants of a new car become groups of choices, and how picks start, change and find
 * a variant. Variants are written as short strings, such as "A blue 2" for trim A in blue with two
 * in stock. Picks are lists of value ids in the order of the groups, with -1 for an open place.
 */
import { beforeAll, expect, test } from 'vitest'
import { NewCarSku, SkuSpec } from '@/api/new-cars'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import {
  findMatchingSku,
  isOptionSelectable,
  pickedText,
  pickOption,
  skuAttributesOf,
  startingPicks,
  type SkuPicks,
} from './sku-picks'

beforeAll(() => setLocale('en'))

/**
 * The value ids 1 and 2 occur under both attributes, so a value is identified only together with
 * its attribute.
 */
const VALUES: Record<string, Partial<SkuSpec>> = {
  A: { attributeId: 7, attributeName: 'Trim', valueId: 1, value: 'Long range' },
  B: { attributeId: 7, attributeName: 'Trim', valueId: 2, value: 'Sport' },
  red: { attributeId: 9, attributeName: 'Colour', valueId: 1, value: 'Red 红' },
  blue: { attributeId: 9, attributeName: 'Colour', valueId: 2, value: 'Blue 蓝' },
}

/** Variants such as "A red 3": what they are, and how many are in stock. */
const skusOf = (...variants: string[]) =>
  variants.map((variant, id) => {
    const words = variant.split(' ')
    // The last word is the stock, the rest are values; "1" alone is a variant without any
    // attribute. The id is the variant's place in the list.
    const specs = words.slice(0, -1).map((word) => fillHoles(VALUES[word], SkuSpec))
    return fillHoles({ id, stockCount: Number(words.at(-1)), specs }, NewCarSku)
  })

test('all that the variants differ in comes once, in the order in which it comes', () => {
  // Sport leads because its variant comes first, not because of its id. Repeated values add no
  // second option, and the variant without attributes adds nothing.
  const groups = skuAttributesOf(skusOf('B red 0', 'A red 1', 'A blue 1', '1'))
  expect(groups.map(({ name, options }) => [name, ...options.map(({ text }) => text)])).toEqual([
    ['Trim', 'Sport', 'Long range'],
    ['Colour', 'Red', 'Blue'],
  ])
  expect(groups[1]!.options[0]!.color).toBe('#b3222f')
  expect(pickedText(groups, [1, 2])).toBe('Long range · Blue')
  expect(pickedText(groups, [-1, 2])).toBe('Blue')
})

// A confirmed choice only has to exist: [1, 1] stays although A red is sold out. A confirmed [1,
// 2] that no variant has gives way to the first car in stock, B blue, hence [2, 2].
test.each<[string, variants: string[], confirmed: SkuPicks, start: SkuPicks]>([
  ['the first car in stock', ['A red 0', 'A blue 2', 'B red 1'], [], [1, 2]],
  ['what was confirmed', ['A red 0', 'A blue 2', 'B red 1'], [1, 1], [1, 1]],
  ['nothing that no longer exists', ['A red 0', 'B blue 2'], [1, 2], [2, 2]],
  ['nothing when all are sold', ['A red 0', 'B blue 0'], [], []],
  ['an open place where a car lacks an attribute', ['A 1', 'B red 0'], [], [1, -1]],
])('at first %s is chosen', (_, variants, confirmed, start) => {
  const skus = skusOf(...variants)
  expect(startingPicks(skus, skuAttributesOf(skus), confirmed)).toEqual(start)
})

// Place 1 is usually the colour and value 2 is blue. In the second row A has no blue, so the trim
// moves along to B and the picks become [2, 2]. In the last row nothing was picked before, and the
// trim stays open as -1.
test.each<[variants: string[], picks: SkuPicks, place: number, value: number, next: SkuPicks]>([
  // The other picks stay while they go with it …
  [['A red 1', 'A blue 1', 'B red 1'], [1, 1], 1, 2, [1, 2]],
  // … and move to the first car that has the value when they do not …
  [['A red 1', 'B blue 1'], [1, 1], 1, 2, [2, 2]],
  [['A red 1', 'A blue 0', 'B blue 1'], [1, 1], 1, 2, [2, 2]],
  // … unless none is in stock.
  [['A red 1', 'B blue 0'], [1, 1], 1, 2, [1, 1]],
  [['A red 1', 'B blue 1'], [], 1, 2, [-1, 2]],
])('of %j with %j, value %i of attribute %i leads to %j', (variants, picks, place, value, next) => {
  const skus = skusOf(...variants)
  expect(pickOption(skus, skuAttributesOf(skus), picks, place, value)).toEqual(next)
})

test('a variant is found whether it is in stock or not, a value can be had only where it is', () => {
  const skus = skusOf('A red 0', 'B blue 3')
  const groups = skuAttributesOf(skus)
  // The list ends after the trim, so any colour fits, and A red is found despite a stock of 0.
  expect(findMatchingSku(skus, groups, [1])?.id).toBe(0)
  expect(findMatchingSku(skus, groups, [1, 2])).toBeUndefined()
  // The trim A exists in red alone, which is sold out.
  expect(isOptionSelectable(skus, groups, [], 0, 1)).toBe(false)
  expect(isOptionSelectable(skus, groups, [], 1, 2)).toBe(true)
  // Blue is in stock with B, but the pick of A rules that car out.
  expect(isOptionSelectable(skus, groups, [1], 1, 2)).toBe(false)
})

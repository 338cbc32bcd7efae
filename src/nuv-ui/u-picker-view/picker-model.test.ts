/*
 * Tests the picker's model without a view: reading raw options into columns, finding the selected
 * positions, and moving a selection. The helpers build a model with fixed keys and turn its
 * columns into short texts to compare. The tree tests chain the functions as a picker does: build,
 * select, then describe the change.
 */
import { expect, test } from 'vitest'
import {
  buildPickerModel,
  describePickerChange,
  nearestEnabledIndex,
  samePickerValues,
  selectPickerOption,
} from './picker-model'

const KEYS = { value: 'value', label: 'label', children: 'children' }
const build = (columns: unknown[], values: unknown[] = [], cascade = false) =>
  buildPickerModel(columns, values, KEYS, cascade)
/**
 * One text per column, with its labels joined by spaces; an empty label therefore leaves only the
 * space, as in " 7".
 */
const labels = (model: ReturnType<typeof build>) =>
  model.groups.map((group) => group.map((option) => option.label).join(' '))

test.each([
  ['a flat list is one column', ['a', 'b'], ['a b']],
  ['a list of lists gives one column each', [['a', 'b'], 'c'], ['a b', 'c']],
  ['records fall back from label to value', [{ value: 1 }, { value: 2, label: 'two' }], ['1 two']],
  ['an empty option is a row without a text', [null, 7], [' 7']],
  ['nothing gives no column', [], []],
])('%s', (_, columns, expected) => {
  expect(labels(build(columns))).toEqual(expected)
})

test('each column shows the value of its place, or its first option that can be picked', () => {
  const hours = [{ value: 0, disabled: true }, { value: 1 }, { value: 2 }]
  const columns = [hours, hours, hours, hours]
  // "2" matches the number 2 since values are compared as texts. 0 is found but disabled, 9 is
  // unknown and the fourth column has no value; all three end at position 1, the first that can be
  // picked.
  expect(build(columns, ['2', 0, 9]).selected).toEqual([2, 1, 1, 1])
})

test.each([
  ['itself', 2, 2],
  ['the nearest before it', 3, 2],
  ['the nearest after it when none is before', 0, 2],
  ['the last one for a position past the end', 99, 4],
])('a wanted position gives %s', (_, wanted, expected) => {
  // Only positions 2 and 4 can be picked. The search goes backwards first, so 3 gives 2 and not 4.
  const group = build([
    { value: 0, disabled: true },
    { value: 1, disabled: true },
    { value: 2 },
    { value: 3, disabled: true },
    { value: 4 },
  ]).groups[0]!
  expect(nearestEnabledIndex(group, wanted)).toBe(expected)
})

/**
 * The branches differ in depth, and "gs" is disabled in spite of being first, so a fresh start in
 * "cn" has to skip it.
 */
const REGIONS = [
  { value: 'ru', children: [{ value: 'vl', children: [{ value: 'port' }] }, { value: 'msk' }] },
  {
    value: 'cn',
    children: [
      { value: 'gs', disabled: true, children: [{ value: 'lz' }] },
      { value: 'zj', children: [{ value: 'hz' }, { value: 'nb' }] },
    ],
  },
]

test('a tree opens along the values and starts anew below what is selected', () => {
  // A further column opens only along a given value, so without values the children of "ru" stay
  // closed.
  expect(labels(build(REGIONS, [], true))).toEqual(['ru cn'])
  const start = build(REGIONS, ['ru', 'vl', 'port'], true)
  expect(labels(start)).toEqual(['ru cn', 'vl msk', 'port'])

  // The columns after the changed one forget their old positions: the second passes over the
  // disabled "gs" to "zj", and the third begins at "hz".
  const china = selectPickerOption(start, 0, 1)
  expect(describePickerChange(china, 0)).toMatchObject({
    selectedValues: ['cn', 'zj', 'hz'],
    selectedIndexes: [1, 1, 0],
    columnIndex: 0,
  })
  // "ru" before the changed column is kept, and "msk" has no children, so the third column goes
  // away and two values remain.
  const moscow = selectPickerOption(start, 1, 1)
  expect(describePickerChange(moscow, 1).selectedValues).toEqual(['ru', 'msk'])
})

test('values are the same when they read the same', () => {
  // Null reads as an empty text, and 1 as "1".
  expect(samePickerValues([1, null], ['1', ''])).toBe(true)
  expect(samePickerValues([1], [1, 2])).toBe(false)
})

/*
 * Pins down how a schema's problems reach the rows of a form: which dotted paths belong together,
 * what a path yields in a model, how issues are matched to rows, and how they are cut down to one
 * per row. The checks run on plain data, without a mounted form.
 */
import { expect, test } from 'vitest'
import { firstOfEachRow, matchIssues, onSamePath, valueAtPath } from './validation'

/**
 * The message falls back to the path, because matchIssues drops an issue whose message is empty.
 */
const issue = (prop: string, message = prop) => ({ path: prop.split('.'), message })

test('paths are the same way when one leads to the other', () => {
  expect(onSamePath('address', 'address.city')).toBe(true)
  expect(onSamePath('address.city', 'address')).toBe(true)
  // Only a whole path segment counts: "addressLine" begins with "address" but not with "address.".
  expect(onSamePath('address', 'addressLine')).toBe(false)
})

test('a path that ends early has no value', () => {
  const model = { items: [{ name: 'a' }], none: null }
  expect(valueAtPath(model, 'items.0.name')).toBe('a')
  expect(valueAtPath(model, 'none.deeper')).toBeUndefined()
  expect(valueAtPath(undefined, 'any')).toBeUndefined()
})

test.each([
  { what: 'goes to the row of its path', issues: ['b'], rows: ['a', 'b'], found: ['b'] },
  { what: 'else to the first row on the way', issues: ['c.0.d'], rows: ['a', 'c'], found: ['c'] },
  { what: 'is left out without a row', issues: ['x'], rows: ['a', ''], found: [] },
  {
    what: 'is left out when not asked for',
    issues: ['a', 'b'],
    rows: ['a', 'b'],
    asked: ['a'],
    found: ['a'],
  },
])('an issue $what', ({ issues, rows, asked = [], found }) => {
  const errors = matchIssues(
    issues.map((prop) => issue(prop)),
    rows,
    asked,
  )
  expect(errors.map(({ prop }) => prop)).toEqual(found)
})

test('each row shows its first problem, in the order of the rows', () => {
  const errors = matchIssues([issue('b', 'b1'), issue('a', 'a1'), issue('b', 'b2')], ['a', 'b'], [])
  // "b2" is dropped because "b1" comes first for the same row, and "a1" moves ahead because its
  // row does.
  expect(firstOfEachRow(errors, ['a', 'b']).map(({ message }) => message)).toEqual(['a1', 'b1'])
})

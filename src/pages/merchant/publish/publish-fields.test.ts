/*
 * Fails when a field of `PUBLISH_FIELDS` has no row, be it its own or that of its chain's cascade.
 */
import { expect, test } from 'vitest'
import { PUBLISH_FIELDS, PUBLISH_STEPS, shownField } from './publish-fields'

test('every field stands in a row of the form, where it can be filled in', () => {
  const shown: string[] = PUBLISH_STEPS.flatMap(({ rows }) => rows.flat())
  const fields = Object.keys(PUBLISH_FIELDS)
  expect(fields.filter((field) => !shown.includes(shownField(field)))).toEqual([])
})

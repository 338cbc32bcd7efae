/*
 * Checks how options of mixed kinds become rows, and that selection compares strictly, so 7 is not
 * "7".
 */
import { expect, test } from 'vitest'
import { dropItemRows } from './drop-item-rows'

const KEYS = { value: 'id', label: 'name', tip: 'note' }

test('options are records or plain values, and the selected one is the very value', () => {
  const free = { name: 'Free' }
  // `{ id: 2 }` has no name and is labelled by its value; `free` has no id, so the whole record is
  // its value.
  const options = [{ id: 1, name: 'One', note: 'first' }, { id: 2 }, free, 'text', 7, null]
  const rows = dropItemRows(options, 7, KEYS)
  expect(rows.map((row) => [row.label, row.tip, row.value, row.selected])).toEqual([
    ['One', 'first', 1, false],
    ['2', '', 2, false],
    ['Free', '', free, false],
    ['text', '', 'text', false],
    ['7', '', 7, true],
    ['', '', null, false],
  ])
  expect(dropItemRows([7], '7', KEYS)[0]!.selected).toBe(false)
})

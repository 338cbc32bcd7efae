/*
 * Compares the keys of a call with one line of text for each case: commas part the keys of a row,
 * slashes the rows, and a star marks a lit switch.
 */
import { beforeAll, expect, test } from 'vitest'
import { setLocale, translate } from '@/locale/locale'
import { callKeyRows } from './call-key-rows'

// The expected texts are the English labels, so the language must be set before `translate` runs.
beforeAll(() => setLocale('en'))

const AT_FIRST = { muted: false, cameraOn: true, speakerOn: false }
const SWITCHED = { muted: true, cameraOn: false, speakerOn: true }

test.each([
  ['idle', 'audio', AT_FIRST, ''],
  ['calling', 'video', AT_FIRST, 'Cancel'],
  ['ringing', 'audio', AT_FIRST, 'Hang up, Answer'],
  ['ringing', 'video', SWITCHED, 'Flip, Camera off / Hang up, Answer'],
  ['active', 'audio', AT_FIRST, '*Mic on, Hang up, Speaker off'],
  ['active', 'video', AT_FIRST, '*Mic on, Speaker off, *Camera, Flip / Hang up'],
  ['active', 'video', SWITCHED, 'Mic off, *Speaker on, Camera off, Flip / Hang up'],
])('%s, %s call, %j: %s', (state, kind, switches, keys) => {
  // No rows, as when idle, join to an empty text.
  const rows = callKeyRows(state, kind, switches).map((row) =>
    row.map(({ labelKey, look }) => (look === 'lit' ? '*' : '') + translate(labelKey)).join(', '),
  )
  expect(rows.join(' / ')).toBe(keys)
})

/*
 * Checks how one tracking event turns into a row, flattened to "title | meta", with "map" added
 * when it can be located. Undefined stands for an event that gives no row.
 */
import { beforeAll, expect, test } from 'vitest'
import { TrackingEvent } from '@/api/orders'
import { setLocale } from '@/locale/locale'
import { setTimeZone } from '@/stores/time-zone'
import { NO_BREAK_SPACE } from '@/utils/number-format'
import { fillHoles } from '@/utils/record'
import { buildTrackRows } from './track-rows'

// In January London keeps UTC, so the expected hours equal those in the events.
beforeAll(async () => {
  await setLocale('en')
  setTimeZone('Europe/London')
})

const at = { lat: 31, lng: 121 }

// "AIR" has no label and adds nothing to the meta; a carrier alone does not make a row.
test.each([
  [
    'all that is reported',
    {
      ...{ ...at, eventTime: '2027-01-02T03:04:05Z', statusDesc: 'Loaded', location: 'Ningbo' },
      ...{ carrier: 'Ocean Line', transportType: 'SEA', eta: '2027-01-09T00:00:00Z' },
    },
    'Loaded | 2027-01-02 03:04 · Ningbo · Ocean Line · Sea · ETA 2027\u201101\u201109 00:00 | map',
  ],
  ['a place alone is not said twice', { location: 'Ningbo' }, 'Ningbo | '],
  ['only a point', at, 'In transit (this node has no description) |  | map'],
  ['half a point is none', { lat: 31, statusDesc: 'Loaded', transportType: 'AIR' }, 'Loaded | '],
  ['nothing to tell', { carrier: 'Ocean Line' }, undefined],
])('%s', (_, event, text) => {
  const [row] = buildTrackRows([fillHoles({ ...event }, TrackingEvent)])
  const shown = row && [row.title, row.meta, ...(row.locatable ? ['map'] : [])].join(' | ')
  expect(shown?.replaceAll(NO_BREAK_SPACE, ' ')).toBe(text)
})

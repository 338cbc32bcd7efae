/*
 * Checks the opening hours with fixed instants and English texts, so that the results depend
 * neither on the clock nor on the zone of the machine. Periods are first tested alone, then as
 * part of a whole week in a shop's zone.
 */
import { beforeAll, expect, test } from 'vitest'
import { setLocale } from '@/locale/locale'
import { buildBusinessHours, isOpenAt } from './business-hours'

const nine = { open: '09:00', close: '12:00' }
const two = { open: '14:00', close: '18:00' }
/**
 * Without periods the entry stands for a day off, which differs from having no entry at all.
 */
const day = (number: number, ...periods: { open: string; close: string }[]) => ({
  day: number,
  periods,
})
const week = [1, 2, 3, 4, 5, 6, 7].map((number) => day(number, nine))

const at = (time: string) => Date.parse(`${time}Z`)
/** In Shanghai a Tuesday, 07:30. */
const TUESDAY = at('2026-01-05T23:30')

beforeAll(() => setLocale('en'))

// Both ends count as open. 01:15 lies in 22:00–02:00 because it is not after the close, and a
// period that lacks an end is never open.
test.each([
  [{ open: '09:00', close: '18:00' }, ['09:00', '18:00'], ['08:59', '18:01']],
  [{ open: '22:00', close: '02:00' }, ['23:30', '01:15'], ['12:00']],
  [{ open: '09:00', close: '' }, [], ['09:00', '12:00']],
])('%o is open at %o and closed at %o', (period, open, closed) => {
  expect(open.filter((time) => !isOpenAt([period], time))).toEqual([])
  expect(closed.filter((time) => isOpenAt([period], time))).toEqual([])
})

test('the day and the time are those of the shop, and today is not among the other days', () => {
  // With eight hours added the instant falls on day 20459 since 1970, and (20459 + 3) % 7 + 1
  // gives 2, a Tuesday. 07:30 is before nine, hence closed.
  const view = buildBusinessHours({ timezone: 'Asia/Shanghai', days: week }, TUESDAY)
  expect(view).toMatchObject({
    hasHours: true,
    openNow: false,
    openText: 'Closed',
    todayText: 'Today 09:00–12:00',
    timezoneText: 'Beijing · Shanghai',
  })
  expect(view.weekRows.map(({ label }) => label)).toEqual([
    'Mon',
    'Wed',
    'Thu',
    'Fri',
    'Sat',
    'Sun',
  ])
})

test.each([
  ['two periods', [day(2, nine, two)], 'Today 09:00–12:00、14:00–18:00', 'Open now'],
  ['a day off', [day(2)], '', 'Closed'],
  ['no entry', [day(3, nine)], '', ''],
  [
    'two entries, of which the last counts',
    [day(2, nine), day(2, two)],
    'Today 14:00–18:00',
    'Closed',
  ],
])('today with %s', (_, days, todayText, openText) => {
  // In Shanghai a Tuesday, 10:00.
  const view = buildBusinessHours({ timezone: 'Asia/Shanghai', days }, at('2026-01-06T02:00'))
  // A day off is known to be closed but has no hours to tell; without an entry even that is
  // unknown, so both texts are empty. Of two entries the afternoon one wins, and 10:00 is outside
  // it.
  expect(view).toMatchObject({ todayText, openText })
})

test('without a known zone only the week is told, and without days nothing', () => {
  // No zone is found for "auto", so no day counts as today and all seven stay in the list; 8 and 0
  // have no weekday label and drop out.
  const view = buildBusinessHours({ timezone: 'auto', days: [...week, day(8, nine), day(0)] })
  expect(view).toMatchObject({ openText: '', todayText: '', timezoneText: '' })
  expect(view.weekRows).toHaveLength(7)
  expect(buildBusinessHours({ timezone: 'Asia/Shanghai', days: [] })).toEqual(
    buildBusinessHours(undefined),
  )
  expect(buildBusinessHours(undefined).hasHours).toBe(false)
})

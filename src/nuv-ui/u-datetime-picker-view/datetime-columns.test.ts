/*
 * Checks the arithmetic behind the picker's columns without drawing anything. The cases follow a
 * value on its way: it is brought within its limits, the columns are built for it, and picked
 * numbers are put together to a value again. Dates are compared as ms in local time, times as
 * texts.
 */
import { expect, test } from 'vitest'
import {
  buildDatetimeColumns,
  composeDatetimeValue,
  datetimeColumnValues,
  normalizeDatetimeValue,
  type DatetimeLimits,
  type DatetimeType,
} from './datetime-columns'

/**
 * Takes the month as people count it, from 1, and makes local time, as the code under test does;
 * so the expected values hold in any time zone.
 */
const at = (...parts: [number, number, number?, number?, number?]) => {
  const [year, month, date = 1, hour = 0, minute = 0] = parts
  return new Date(year, month - 1, date, hour, minute).getTime()
}

/**
 * The first day lies in the middle of a month, so the cases can tell a column cut by the limit
 * from a full one.
 */
const limitsOf = (type: DatetimeType, given: Partial<DatetimeLimits> = {}): DatetimeLimits => ({
  type,
  useSecond: false,
  minDate: at(2020, 3, 15),
  maxDate: at(2030, 12, 31),
  minHour: 0,
  maxHour: 23,
  minMinute: 0,
  maxMinute: 59,
  minSecond: 0,
  maxSecond: 59,
  ...given,
})

// An unreadable text counts as 0 ms and is raised to the first day. The last limit is midnight of
// 31 December, so 10:00 on that day falls back to 00:00. In "25:70" each part is cut on its own:
// 25 to 23 and 70 to 59.
test.each<[string, DatetimeLimits, number | string | undefined, number | string]>([
  ['no date gives the earliest', limitsOf('date'), undefined, at(2020, 3, 15)],
  ['an unreadable date too', limitsOf('date'), 'soon', at(2020, 3, 15)],
  ['a date may come as a text', limitsOf('date'), String(at(2021, 5)), at(2021, 5)],
  ['a late hour of the last day', limitsOf('datetime'), at(2030, 12, 31, 10), at(2030, 12, 31)],
  ['no time gives the first hour', limitsOf('time', { minHour: 8 }), undefined, '08:00'],
  ['with seconds', limitsOf('time', { minHour: 8, useSecond: true }), '', '08:00:00'],
  ['a time past its limits', limitsOf('time'), '25:70', '23:59'],
])('a value comes within its limits: %s', (_, limits, value, expected) => {
  expect(normalizeDatetimeValue(value, limits)).toBe(expected)
})

// A limit reaches on to the next column only while the parts before it equal the limit's. On 20
// March 2020 year and month both match, so days start at 15; in April the month differs, so they
// start at 1.
test.each<[string, DatetimeLimits, number | string, string]>([
  ['the month of the limit', limitsOf('date'), at(2020, 3, 20), '2020-2030 3-12 15-31'],
  ['a later month', limitsOf('date'), at(2020, 4, 20), '2020-2030 3-12 1-30'],
  ['another year', limitsOf('date'), at(2021, 2, 1), '2020-2030 1-12 1-28'],
  ['a leap year', limitsOf('date'), at(2024, 2, 1), '2020-2030 1-12 1-29'],
  ['the last month', limitsOf('year-month'), at(2030, 12), '2020-2030 1-12'],
  [
    'hours of a day have no limits of their own',
    limitsOf('datetime', { minHour: 9, maxHour: 10 }),
    at(2021, 1),
    '2020-2030 1-12 1-31 0-23 0-59',
  ],
  ['hours of a time have', limitsOf('time', { minHour: 9, maxHour: 10 }), '09:00', '9-10 0-59'],
])('columns offer what can be picked: %s', (_, limits, value, expected) => {
  const columns = buildDatetimeColumns(value, limits)
  // Shortens each column to its first and last number: the months 3 to 12 become "3-12".
  expect(columns.map(({ values }) => `${values[0]}-${values.at(-1)}`).join(' ')).toBe(expected)
})

// The day is cut to the month's length before the date is made, otherwise 31 February 2021 would
// run over into March. The limits come after that: 10 January 2020 is a real day but too early, so
// it becomes 15 March.
test.each<[string, DatetimeLimits, number[], number | string]>([
  ['a day that the month lacks', limitsOf('date'), [2021, 2, 31], at(2021, 2, 28)],
  ['the same in a leap year', limitsOf('date'), [2024, 2, 31], at(2024, 2, 29)],
  ['a year that brings it before the first day', limitsOf('date'), [2020, 1, 10], at(2020, 3, 15)],
  ['a month', limitsOf('year-month'), [2022, 7], at(2022, 7)],
  ['a minute', limitsOf('datetime'), [2022, 7, 9, 18, 5], at(2022, 7, 9, 18, 5)],
  ['a time', limitsOf('time'), [7, 5], '07:05'],
])('columns make up a value: %s', (_, limits, values, expected) => {
  expect(composeDatetimeValue(values, limits)).toBe(expected)
})

test('each column shows its part of the value', () => {
  expect(datetimeColumnValues(at(2022, 7, 9, 18, 5), limitsOf('datetime'))).toEqual([
    2022, 7, 9, 18, 5,
  ])
  expect(datetimeColumnValues('08:30:15', limitsOf('time', { useSecond: true }))).toEqual([
    8, 30, 15,
  ])
})

/*
 * Checks how backend texts become instants and how instants become texts, calendar days and
 * relative times, with the clock held at one instant. Most expected values follow from that
 * instant, so changing it means working them out again. The last two tests cover the table of
 * zones and its offset labels, which do not depend on the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  daysSince,
  formatDateTime,
  formatMonthDayTime,
  formatTimeOfDay,
  getMonthDay,
  parseDateTime,
  parseDigits,
  relativeTime,
  relativeTimeKey,
} from './date-format'
import { formatUtcOffset, TIME_ZONES } from './time-zones'

/** 2025-03-07 02:20:30 UTC. */
const INSTANT = 1741314030000

// Sets the clock back for each test, so the time that one of them moves does not reach the next.
beforeEach(() => void vi.useFakeTimers({ now: INSTANT }))
afterEach(() => void vi.useRealTimers())

// A text without an offset is read as UTC, and parts left out count as zero: without its seconds
// the time is 30 seconds earlier. A day up to 31 that the month lacks rolls over, so 30 February
// becomes 2 March, while a month of 13 gives 0.
test.each([
  ['2025-03-07T10:20:30+08:00', INSTANT],
  ['2025-03-07T10:20:30.123456+08:00[Asia/Shanghai]', INSTANT],
  [' 2025-03-07 02:20:30 ', INSTANT],
  ['2025-03-07T02:20:30Z', INSTANT],
  ['2025-03-06T22:50:30-03:30', INSTANT],
  ['2025-03-07T10:20:30+08', INSTANT],
  ['2025-03-07T10:20+08:00', INSTANT - 30_000],
  ['2025-03-07', 1741305600000],
  ['2025-03-07 02', 1741312800000],
  ['2025-02-30 10:00', Date.UTC(2025, 2, 2, 10)],
  ['2025-3-7', 0],
  ['2025-13-01', 0],
  ['2025-00-01', 0],
  ['2025-03-32', 0],
  ['2025-03-07 24:00', 0],
  ['2025-03-07 10:60', 0],
  ['2025-03-07 10:20:3x', 0],
  ['2025-03-07 10:20:30+x8:00', 0],
  ['yesterday at noon', 0],
  ['', 0],
])('"%s" is the instant %s', (text, instant) => {
  expect(parseDateTime(text)).toBe(instant)
})

// The end is exclusive. A range that is empty or runs past the text gives -1.
test('digits are read only where every character is one', () => {
  expect(parseDigits('a2025', 1, 5)).toBe(2025)
  expect(parseDigits('20 5', 0, 4)).toBe(-1)
  expect(parseDigits('20', 0, 4)).toBe(-1)
  expect(parseDigits('20', 1, 1)).toBe(-1)
})

test.each([
  ['Asia/Shanghai', '2025-03-07 10:20'],
  ['Europe/London', '2025-03-07 02:20'],
  ['America/New_York', '2025-03-06 21:20'],
  ['Asia/Kathmandu', '2025-03-07 08:05'],
])('the time in %s is %s', (zone, text) => {
  expect(formatDateTime(INSTANT, zone)).toBe(text)
  // Cutting five characters drops the year, cutting eleven leaves the time of day.
  expect(formatMonthDayTime(INSTANT, zone)).toBe(text.slice(5))
  expect(formatTimeOfDay(INSTANT, zone)).toBe(text.slice(11))
})

test('"auto" and unknown zones follow the device, its daylight saving included', () => {
  vi.stubEnv('TZ', 'America/New_York')
  // Months count from 0, so 6 is July. New York is then four hours behind UTC, not five as in
  // March, and 03:30 becomes 23:30 of the day before.
  const july = Date.UTC(2025, 6, 1, 3, 30)
  for (const choice of ['auto', 'Mars/Olympus']) {
    expect(formatDateTime(INSTANT, choice)).toBe('2025-03-06 21:20')
    expect(formatDateTime(july, choice)).toBe('2025-06-30 23:30')
  }
  vi.unstubAllEnvs()
})

test('no time gives an empty text or no date', () => {
  for (const format of [formatDateTime, formatMonthDayTime, formatTimeOfDay]) {
    expect(format(0, 'Asia/Tokyo')).toBe('')
    expect(format(parseDateTime('0001-01-01T00:00:00Z'), 'auto')).toBe('')
  }
  expect(getMonthDay('', 'auto')).toEqual({ month: 0, day: 0 })
  expect(daysSince('', 'auto')).toBe(-1)
  expect(relativeTime('')).toEqual({ unit: '', value: 0 })
})

test('days are counted by the calendar of the zone', () => {
  const minutesAgo = '2025-03-07T02:00:00Z'
  expect(daysSince(minutesAgo, 'Europe/London')).toBe(0)
  // In Shanghai it is now 00:05 on 7 March, and 15:59 UTC was 23:59 on the 6th: six minutes apart,
  // yet one day.
  vi.setSystemTime(Date.UTC(2025, 2, 6, 16, 5))
  expect(daysSince('2025-03-06T15:59:00Z', 'Asia/Shanghai')).toBe(1)
  expect(getMonthDay('2025-03-06T16:01:00Z', 'Asia/Shanghai')).toEqual({ month: 3, day: 7 })
  expect(daysSince('2025-03-09', 'Europe/London')).toBe(-3)
})

const HOUR = 3600
// A time ahead of the clock counts as now. Units are rounded down, so 95 hours are 3 days; from 96
// hours on the unit is "date", which has no text key.
test.each([
  [-24 * HOUR, 'now', 0, 'common.time.justNow'],
  [59, 'now', 0, 'common.time.justNow'],
  [61, 'minute', 1, 'common.time.minutesAgo'],
  [HOUR - 1, 'minute', 59, 'common.time.minutesAgo'],
  [HOUR, 'hour', 1, 'common.time.hoursAgo'],
  [24 * HOUR, 'day', 1, 'common.time.daysAgo'],
  [95 * HOUR, 'day', 3, 'common.time.daysAgo'],
  [96 * HOUR, 'date', 0, ''],
])('%s seconds ago is "%s" %s', (seconds, unit, value, key) => {
  const text = new Date(INSTANT - seconds * 1000).toISOString()
  expect(relativeTime(text)).toEqual({ unit, value })
  expect(relativeTimeKey(unit)).toBe(key)
})

test.each([
  [-660, 'UTC-11'],
  [0, 'UTC+0'],
  [345, 'UTC+5:45'],
  [480, 'UTC+8'],
])('an offset of %s minutes is %s', (minutes, text) => {
  expect(formatUtcOffset(minutes)).toBe(text)
})

test('the zones run from west to east, each once', () => {
  const offsets = TIME_ZONES.map((zone) => zone.offsetMinutes)
  // `sort` works in place, so it gets a copy; otherwise the list would be compared with itself.
  expect(offsets).toEqual([...offsets].sort((a, b) => a - b))
  expect(new Set(TIME_ZONES.map((zone) => zone.value)).size).toBe(32)
})

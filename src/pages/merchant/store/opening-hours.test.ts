/*
 * Follows opening hours from the stored record through `readWeek`, the edits of a single day and
 * back through `buildBusinessHours`. The edits return new days or the same object when nothing
 * changes, which is why some checks use `toBe` and others `toEqual`.
 */
import { beforeAll, expect, test } from 'vitest'
import { setLocale } from '@/locale/locale'
import {
  buildBusinessHours,
  isOpen,
  periodText,
  readWeek,
  timezoneText,
  withAddedPeriod,
  withDayOpen,
  withoutPeriod,
  withTime,
} from './opening-hours'

const period = (open: string, close: string) => ({ open, close })
const early = period('08:15', '12:00')
const late = period('13:00', '17:45')

beforeAll(() => setLocale('en'))

test('a shop without hours rests all week, in Shanghai', () => {
  expect(readWeek(null).map(({ day, closed }) => [day, closed])).toEqual(
    [1, 2, 3, 4, 5, 6, 7].map((day) => [day, true]),
  )
})

test('of three periods two are kept, of two entries for a day the last, and days that do not exist are left out', () => {
  // The second entry for day 2 wins and is cut to its first two periods; day 9 is dropped because
  // `readWeek` asks for the days 1 to 7 alone.
  const week = readWeek({
    timezone: '',
    days: [
      { day: 2, periods: [late] },
      { day: 2, periods: [early, late, late] },
      { day: 9, periods: [early] },
    ],
  })
  expect(week).toHaveLength(7)
  expect(periodText(week[1]!)).toBe('08:15 – 12:00 ／ 13:00 – 17:45')
  expect(buildBusinessHours('Asia/Tokyo', week)).toEqual({
    timezone: 'Asia/Tokyo',
    days: [1, 2, 3, 4, 5, 6, 7].map((day) => ({ day, periods: day === 2 ? [early, late] : [] })),
  })
})

test('a day that is closed and opened again has the periods that it had', () => {
  const day = { day: 1, closed: false, periods: [early] }
  const closed = withDayOpen(day, false)
  expect(isOpen(closed)).toBe(false)
  // The closed day still holds its period in the editor, but is saved without any.
  expect(buildBusinessHours('', [closed]).days).toEqual([{ day: 1, periods: [] }])
  expect(withDayOpen(closed, true)).toEqual(day)
  const never = { ...closed, periods: [] }
  const opened = withDayOpen(never, true)
  expect(opened.periods).toEqual([period('09:00', '18:00')])
  // Opening an empty day puts in 09:00 to 18:00. Closing it takes exactly that default out again,
  // so the day does not count as edited.
  expect(withDayOpen(opened, false)).toEqual(never)
})

test('a day has one period or two', () => {
  const day = { day: 1, closed: true, periods: [early] }
  const two = withAddedPeriod(day)
  expect(two).toEqual({ day: 1, closed: false, periods: [early, period('14:00', '18:00')] })
  expect(withAddedPeriod(two)).toBe(two)
  expect(withoutPeriod(two, 1).periods).toEqual([early])
  // Removing the last period hands back the same day, even though this one is closed.
  expect(withoutPeriod(day, 0)).toBe(day)
  // Nights are hours, too.
  expect(withTime(two, 1, 'open', '22:00').periods[1]).toEqual(period('22:00', '18:00'))
})

// A string here has to be contained in the result, while the pattern pins the end of it, with
// minutes for an offset that is no full hour.
test.each([
  ['Asia/Shanghai', 'Beijing · Shanghai · UTC+8'],
  ['Asia/Kathmandu', /UTC\+5:45$/],
  ['Mars/Base', 'Mars/Base'],
])('the zone %s', (zone, text) => {
  expect(timezoneText(zone)).toMatch(text)
})

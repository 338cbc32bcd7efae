import { clamp } from '@/utils/clamp'

export type DatetimeType = 'datetime' | 'date' | 'year-month' | 'year' | 'time'

/** A time in ms, or for the type "time" a text such as "08:30". */
export type DatetimeValue = number | string

export const DATETIME_PARTS = ['year', 'month', 'date', 'hour', 'minute', 'second'] as const
export type DatetimePart = (typeof DATETIME_PARTS)[number]
export type DatetimeParts = Record<DatetimePart, number>

export interface DatetimeColumn {
  type: DatetimePart
  values: number[]
}

export interface DatetimeLimits {
  type: DatetimeType
  useSecond: boolean
  minDate: number
  maxDate: number
  /** These six hold for the type "time" only. */
  minHour: number
  maxHour: number
  minMinute: number
  maxMinute: number
  minSecond: number
  maxSecond: number
}

const YEARS_AROUND = 10
const startYear = new Date().getFullYear()

export const DEFAULT_MIN_DATE = new Date(startYear - YEARS_AROUND, 0, 1).getTime()
export const DEFAULT_MAX_DATE = new Date(startYear + YEARS_AROUND, 11, 31).getTime()

export const twoDigits = (value: number) => String(value).padStart(2, '0')

const toNumber = (value: unknown) => Number(value) || 0
const daysInMonth = (year: number, month: number) => new Date(year, month, 0).getDate()

function partsOf(time: number): DatetimeParts {
  const date = new Date(time)
  return {
    year: date.getFullYear(),
    month: date.getMonth() + 1,
    date: date.getDate(),
    hour: date.getHours(),
    minute: date.getMinutes(),
    second: date.getSeconds(),
  }
}

/** The parts that a value has a column for. */
function shownParts({ type, useSecond }: DatetimeLimits): readonly DatetimePart[] {
  if (type === 'time') return DATETIME_PARTS.slice(3, useSecond ? 6 : 5)
  const count = { year: 1, 'year-month': 2, date: 3, datetime: useSecond ? 6 : 5 }[type]
  return DATETIME_PARTS.slice(0, count)
}

type Range = readonly [min: number, max: number]

const timeRanges = (limits: DatetimeLimits): Range[] => [
  [limits.minHour, limits.maxHour],
  [limits.minMinute, limits.maxMinute],
  [limits.minSecond, limits.maxSecond],
]

/** A value within the limits; none at all gives the earliest. */
export function normalizeDatetimeValue(
  value: DatetimeValue | null | undefined,
  limits: DatetimeLimits,
): DatetimeValue {
  if (limits.type !== 'time') {
    const time = value == null || Number.isNaN(value) ? limits.minDate : toNumber(value)
    return clamp(time, limits.minDate, limits.maxDate)
  }
  const parts = String(value || limits.minHour).split(':')
  return shownParts(limits)
    .map((_, i) => twoDigits(clamp(toNumber(parts[i]), ...timeRanges(limits)[i]!)))
    .join(':')
}

/** What each column can reach at a value: as far as the parts before it lie on a limit, the limit goes on. */
export function datetimeBoundParts(value: number, bound: number, isUpper: boolean): DatetimeParts {
  const now = partsOf(value)
  const limit = partsOf(bound)
  const bounds: DatetimeParts = isUpper
    ? {
        ...limit,
        month: 12,
        date: daysInMonth(now.year, now.month),
        hour: 23,
        minute: 59,
        second: 59,
      }
    : { ...limit, month: 1, date: 1, hour: 0, minute: 0, second: 0 }
  for (const part of DATETIME_PARTS) {
    bounds[part] = limit[part]
    if (now[part] !== limit[part]) break
  }
  return bounds
}

function dateRanges(value: number, { minDate, maxDate }: DatetimeLimits): Range[] {
  const lower = datetimeBoundParts(value, minDate, false)
  const upper = datetimeBoundParts(value, maxDate, true)
  return DATETIME_PARTS.map((part) => [lower[part], upper[part]])
}

/** The numbers that each column offers at a value. */
export function buildDatetimeColumns(
  value: DatetimeValue,
  limits: DatetimeLimits,
): DatetimeColumn[] {
  const ranges = limits.type === 'time' ? timeRanges(limits) : dateRanges(Number(value), limits)
  return shownParts(limits).map((type, i) => {
    const [min, max] = ranges[i]!
    const values = Array.from({ length: Math.max(0, max - min + 1) }, (_, step) => min + step)
    return { type, values }
  })
}

/** The number that each column shows for a value. */
export function datetimeColumnValues(value: DatetimeValue, limits: DatetimeLimits): number[] {
  const shown = shownParts(limits)
  if (limits.type !== 'time') return shown.map((part) => partsOf(Number(value))[part])
  const parts = String(value).split(':')
  return shown.map((_, i) => toNumber(parts[i]))
}

/** The value that the columns show together; a day that its month lacks becomes the month's last. */
export function composeDatetimeValue(
  columnValues: readonly unknown[],
  limits: DatetimeLimits,
): DatetimeValue {
  const numbers = columnValues.map(toNumber)
  if (limits.type === 'time')
    return shownParts(limits)
      .map((_, i) => twoDigits(numbers[i] ?? 0))
      .join(':')
  const [year = 0, month = 1, date = 1, hour = 0, minute = 0, second = 0] = numbers
  const day = Math.min(date, daysInMonth(year, month))
  const time = new Date(year, month - 1, day, hour, minute, second).getTime()
  return normalizeDatetimeValue(time, limits)
}

import type { MessageKey } from '@/locale/locale'
import { pad2 } from './number-format'
import { findTimeZone } from './time-zones'

export const MS_PER_DAY = 86_400_000
const MS_PER_HOUR = 3_600_000
const MS_PER_MINUTE = 60_000
/** From this age in days on a date is shown in place of the age. */
const DAYS_TO_DATE = 4

/** Both 0 for no date. */
export interface MonthDay {
  month: number
  day: number
}

/** Unit "date": a date is to be shown instead. */
export const RELATIVE_UNIT_DATE = 'date'

export interface RelativeTime {
  /** "" for no time. */
  unit: 'now' | 'minute' | 'hour' | 'day' | typeof RELATIVE_UNIT_DATE | ''
  value: number
}

/** The number that the characters from one position up to another write; -1 unless all are digits. */
export function parseDigits(text: string, from: number, to: number): number {
  const digits = text.slice(from, to)
  return digits.length === to - from && /^[0-9]+$/.test(digits) ? Number(digits) : -1
}

/** Two digits where the text goes on that far, else 0; undefined when what stands there is out of range. */
function timePart(clock: string, from: number, limit: number): number | undefined {
  if (clock.length < from + 2) return 0
  const value = parseDigits(clock, from, from + 2)
  return value >= 0 && value < limit ? value : undefined
}

/** Minutes east of UTC of an offset such as "+08:00"; undefined when it is unreadable. */
function parseOffset(offset: string): number | undefined {
  if (!offset) return 0
  const hours = parseDigits(offset, 1, 3)
  const minutes = Math.max(0, parseDigits(offset, 4, 6))
  if (hours < 0) return undefined
  return (offset.startsWith('-') ? -1 : 1) * (60 * hours + minutes)
}

/** The instant of a date-time text as the backend writes it, in ms: UTC without an offset, 0 when unreadable. */
export function parseDateTime(text: string): number {
  // A zone name in brackets only repeats the offset.
  const [, date = '', clock = '', offset = ''] =
    /^(.{10})([^+\-[]*)([+-][^[]*)?/s.exec(text.trim()) ?? []
  const year = parseDigits(date, 0, 4)
  const month = parseDigits(date, 5, 7)
  const day = parseDigits(date, 8, 10)
  if (year < 0 || month < 1 || month > 12 || day < 1 || day > 31) return 0

  const time = [timePart(clock, 1, 24), timePart(clock, 4, 60), timePart(clock, 7, 60)]
  const parts = [...time, parseOffset(offset)]
  if (parts.includes(undefined)) return 0
  const [hour, minute, second, offsetMinutes] = parts as [number, number, number, number]
  return Date.UTC(year, month - 1, day, hour, minute - offsetMinutes, second)
}

/**
 * Year, month, day, hour, minute and the number of days since 1970-01-01 of an instant in a zone; nothing for no time.
 * An unknown zone is the device's own.
 */
export function zonedDateParts(instant: number, zone: string): readonly number[] {
  if (!(instant > 0)) return []
  const offset = findTimeZone(zone)?.offsetMinutes ?? -new Date(instant).getTimezoneOffset()
  // Shifted by the offset, the instant's UTC fields read as the zone's clock does.
  const local = instant + offset * MS_PER_MINUTE
  const date = new Date(local)
  return [
    date.getUTCFullYear(),
    date.getUTCMonth() + 1,
    date.getUTCDate(),
    date.getUTCHours(),
    date.getUTCMinutes(),
    Math.floor(local / MS_PER_DAY),
  ]
}

/** 2025-03-07 10:20; "" for no time. */
export function formatDateTime(instant: number, zone: string): string {
  const [year] = zonedDateParts(instant, zone)
  return year === undefined ? '' : `${year}-${formatMonthDayTime(instant, zone)}`
}

/** 03-07 10:20; "" for no time. */
export function formatMonthDayTime(instant: number, zone: string): string {
  const [, month, day] = zonedDateParts(instant, zone)
  if (month === undefined || day === undefined) return ''
  return `${pad2(month)}-${pad2(day)} ${formatTimeOfDay(instant, zone)}`
}

/** 10:20; "" for no time. */
export function formatTimeOfDay(instant: number, zone: string): string {
  const [, , , hour, minute] = zonedDateParts(instant, zone)
  return hour === undefined || minute === undefined ? '' : `${pad2(hour)}:${pad2(minute)}`
}

/** The month and day of a backend date-time text in a zone. */
export function getMonthDay(text: string, zone: string): MonthDay {
  const [, month = 0, day = 0] = zonedDateParts(parseDateTime(text), zone)
  return { month, day }
}

/** Calendar days from the text's date to today, both in the zone: 1 for yesterday. -1 for no date. */
export function daysSince(text: string, zone: string, now = Date.now()): number {
  const then = zonedDateParts(parseDateTime(text), zone)[5]
  const today = zonedDateParts(now, zone)[5]
  return then === undefined || today === undefined ? -1 : today - then
}

/** How long ago a backend date-time text was; what lies ahead counts as now. */
export function relativeTime(text: string, now = Date.now()): RelativeTime {
  const instant = parseDateTime(text)
  if (instant <= 0) return { unit: '', value: 0 }
  const age = now - instant
  if (age < MS_PER_MINUTE) return { unit: 'now', value: 0 }
  if (age < MS_PER_HOUR) return { unit: 'minute', value: Math.floor(age / MS_PER_MINUTE) }
  if (age < MS_PER_DAY) return { unit: 'hour', value: Math.floor(age / MS_PER_HOUR) }
  if (age < DAYS_TO_DATE * MS_PER_DAY) return { unit: 'day', value: Math.floor(age / MS_PER_DAY) }
  return { unit: RELATIVE_UNIT_DATE, value: 0 }
}

const RELATIVE_TIME_KEYS: Readonly<Record<string, MessageKey>> = {
  now: 'common.time.justNow',
  minute: 'common.time.minutesAgo',
  hour: 'common.time.hoursAgo',
  day: 'common.time.daysAgo',
}

/** The message key of a relative-time unit, which takes the value as its argument; "" for a date or no time. */
export function relativeTimeKey(unit: string): MessageKey {
  return RELATIVE_TIME_KEYS[unit] ?? ''
}

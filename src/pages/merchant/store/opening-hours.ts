import type { BusinessHours, BusinessPeriod } from '@/api/shop'
import { translate } from '@/locale/locale'
import { isSameContent } from '@/utils/same-content'
import { findTimeZone, formatUtcOffset } from '@/utils/time-zones'

export const DEFAULT_TIMEZONE = 'Asia/Shanghai'
export const MAX_PERIODS = 2

/** One day of the week as it is edited. A closed one keeps its periods for when it opens again. */
export interface DayHours {
  /** 1 Monday to 7 Sunday. */
  day: number
  closed: boolean
  periods: readonly BusinessPeriod[]
}

const FIRST_PERIOD: BusinessPeriod = { open: '09:00', close: '18:00' }
const SECOND_PERIOD: BusinessPeriod = { open: '14:00', close: '18:00' }

/** The seven days from Monday; one that is not told of is closed. */
export function readWeek(hours: BusinessHours | null | undefined): DayHours[] {
  return [1, 2, 3, 4, 5, 6, 7].map((day) => {
    const told = hours?.days.findLast((entry) => entry.day === day)?.periods ?? []
    return { day, closed: told.length === 0, periods: told.slice(0, MAX_PERIODS) }
  })
}

export const buildBusinessHours = (timezone: string, week: readonly DayHours[]): BusinessHours => ({
  timezone,
  days: week.map(({ day, closed, periods }) => ({ day, periods: closed ? [] : [...periods] })),
})

export const isOpen = ({ closed, periods }: DayHours): boolean => !closed && periods.length > 0

export const periodText = ({ periods }: DayHours): string =>
  periods.map(({ open, close }) => `${open} – ${close}`).join(' ／ ')

/** A day that is opened and closed again, or the other way round, is as it was. */
export const withDayOpen = ({ day, periods }: DayHours, open: boolean): DayHours =>
  open
    ? { day, closed: false, periods: periods.length ? periods : [FIRST_PERIOD] }
    : { day, closed: true, periods: isSameContent(periods, [FIRST_PERIOD]) ? [] : periods }

/** Setting a time opens the day. */
export const withTime = (
  day: DayHours,
  index: number,
  side: keyof BusinessPeriod,
  time: string,
): DayHours => ({
  ...day,
  closed: false,
  periods: day.periods.map((period, at) => (at === index ? { ...period, [side]: time } : period)),
})

export const withAddedPeriod = (day: DayHours): DayHours =>
  day.periods.length < MAX_PERIODS
    ? { ...day, closed: false, periods: [...day.periods, SECOND_PERIOD] }
    : day

/** The last period stays: a day without any is a closed one. */
export const withoutPeriod = (day: DayHours, index: number): DayHours =>
  day.periods.length > 1 ? { ...day, periods: day.periods.filter((_, at) => at !== index) } : day

/** A zone with its offset; one that is not among those offered as it is stored. */
export function timezoneText(timezone: string): string {
  const zone = findTimeZone(timezone)
  return zone ? `${translate(zone.labelKey)} · ${formatUtcOffset(zone.offsetMinutes)}` : timezone
}

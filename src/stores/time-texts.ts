import { formatDateTime, formatMonthDayTime, parseDateTime } from '@/utils/date-format'
import { currentTimeZone } from './time-zone'

// When something was, given as the backend writes it, in the zone that times are shown in; "" for no time.

/** 2025-03-07 10:20 */
export const dateTimeText = (dateTime: string): string =>
  formatDateTime(parseDateTime(dateTime), currentTimeZone.value)

/** 03-07 10:20 */
export const monthDayTimeText = (dateTime: string): string =>
  formatMonthDayTime(parseDateTime(dateTime), currentTimeZone.value)

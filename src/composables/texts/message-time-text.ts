/*
 * Turns a message's time into a short text by counting days in the user's time zone, and reads the
 * clock, zone and language anew at each call.
 */
import { translate } from '@/locale/locale'
import { currentTime } from '@/stores/current-time'
import { currentTimeZone } from '@/stores/time-zone'
import { daysSince, formatMonthDayTime, formatTimeOfDay, parseDateTime } from '@/utils/date-format'

/**
 * When a message came: "Today 09:05", "Yesterday 18:40", then "03-07 18:40"; "" for no time. Use it like `translate`.
 */
export function messageTimeText(dateTime: string): string {
  const instant = parseDateTime(dateTime)
  if (instant <= 0) return ''
  const zone = currentTimeZone.value
  const days = daysSince(dateTime, zone, currentTime())
  // A negative count, for a time on a later day, gets the date too, not "Today".
  if (days !== 0 && days !== 1) return formatMonthDayTime(instant, zone)
  const day = translate(days === 0 ? 'common.time.today' : 'common.time.yesterday')
  return `${day} ${formatTimeOfDay(instant, zone)}`
}

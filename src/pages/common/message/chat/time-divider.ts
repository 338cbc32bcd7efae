import { translate } from '@/locale/locale'
import { currentTime } from '@/stores/current-time'
import { currentTimeZone } from '@/stores/time-zone'
import { daysSince, formatMonthDayTime, formatTimeOfDay, parseDateTime } from '@/utils/date-format'

/** Messages that follow within it stand under one time. */
const SAME_TALK_MS = 300_000

/** The time to show above a message, given that of the last one before it, in ms; "" when it goes with that one. */
export function timeDividerText(createdAt: string, previous: number): string {
  const time = parseDateTime(createdAt)
  if (time <= 0 || (previous > 0 && time - previous <= SAME_TALK_MS)) return ''
  const zone = currentTimeZone.value
  const days = daysSince(createdAt, zone, currentTime())
  if (days === 0) return formatTimeOfDay(time, zone)
  if (days === 1) return `${translate('common.time.yesterday')} ${formatTimeOfDay(time, zone)}`
  return formatMonthDayTime(time, zone)
}

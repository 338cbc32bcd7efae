import { translate } from '@/locale/locale'
import { currentTime } from '@/stores/current-time'
import { currentTimeZone } from '@/stores/time-zone'
import { getMonthDay, relativeTime, RELATIVE_UNIT_DATE, relativeTimeKey } from '@/utils/date-format'

/**
 * When people wrote something: how long ago, from the fourth day on its month and day; "" for no time. Use it like
 * `translate`.
 */
export function postDateText(createdAt: string): string {
  const { unit, value } = relativeTime(createdAt, currentTime())
  if (unit !== RELATIVE_UNIT_DATE) return translate(relativeTimeKey(unit), [value])
  const { month, day } = getMonthDay(createdAt, currentTimeZone.value)
  return translate('common.time.dateMD', [month, day])
}

import { translate } from '@/locale/locale'
import { currentTime } from '@/stores/current-time'
import { MS_PER_DAY, parseDateTime } from '@/utils/date-format'

const DAYS_PER_WEEK = 7

/** When an article or a video appeared, in whole days or weeks: "3 days ago". Use it like `translate`. */
export function relativeDayText(publishedAt: string): string {
  const instant = parseDateTime(publishedAt)
  const days = Math.floor((currentTime() - instant) / MS_PER_DAY)
  if (instant <= 0 || days < 0) {
    // The month and the day, as the text has them.
    return publishedAt.length >= 10 ? publishedAt.slice(5, 10) : publishedAt
  }
  if (days < 1) return translate('common.time.today')
  if (days < DAYS_PER_WEEK) return translate('common.time.daysAgo', [days])
  return translate('common.time.weeksAgo', [Math.floor(days / DAYS_PER_WEEK)])
}

import type { BusinessHours, BusinessPeriod } from '@/api/shop'
import type { SpecRow } from '@/components/spec-table/spec-groups'
import { translate } from '@/locale/locale'
import { currentTime } from '@/stores/current-time'
import { formatTimeOfDay, MS_PER_DAY } from '@/utils/date-format'
import { findTimeZone } from '@/utils/time-zones'
import { weekdayLabelKey } from '@/utils/weekdays'

/** A shop's opening hours, read in the shop's own zone: the buyer comes to the shop, not the shop to the buyer. */
export interface BusinessHoursView {
  hasHours: boolean
  openNow: boolean
  /** Whether it is open; "" when that cannot be told. */
  openText: string
  todayText: string
  timezoneText: string
  /** The hours of the other days. */
  weekRows: readonly SpecRow[]
}

const isWhole = ({ open, close }: BusinessPeriod) => open !== '' && close !== ''

const formatOpenPeriods = (periods: readonly BusinessPeriod[]) =>
  periods
    .filter(isWhole)
    .map(({ open, close }) => `${open}–${close}`)
    .join('、')

/** Times such as 09:00 compare as texts. A period that closes before it opens runs past midnight. */
export const isOpenAt = (periods: readonly BusinessPeriod[], time: string): boolean =>
  periods
    .filter(isWhole)
    .some(({ open, close }) =>
      open <= close ? open <= time && time <= close : open <= time || time <= close,
    )

/** 1 Monday to 7 Sunday; the first day of 1970 was a Thursday. */
const weekdayAt = (instant: number, offsetMinutes: number) =>
  ((Math.floor((instant + offsetMinutes * 60_000) / MS_PER_DAY) + 3) % 7) + 1

export function buildBusinessHours(
  hours: BusinessHours | null | undefined,
  now = currentTime(),
): BusinessHoursView {
  const { days = [], timezone = '' } = hours ?? {}
  const zone = findTimeZone(timezone)
  const todayDay = zone && weekdayAt(now, zone.offsetMinutes)
  const today = days.findLast(({ day }) => day === todayDay)?.periods
  const todayPeriods = formatOpenPeriods(today ?? [])
  const openNow = !!today && isOpenAt(today, formatTimeOfDay(now, timezone))

  return {
    hasHours: days.length > 0,
    openNow,
    openText: today ? translate(`buyerDealerDetail.${openNow ? 'bizOpen' : 'bizClosed'}`) : '',
    todayText: todayPeriods && translate('buyerDealerDetail.bizToday', [todayPeriods]),
    timezoneText: days.length > 0 && zone ? translate(zone.labelKey) : '',
    weekRows: days
      .filter(({ day }) => day !== todayDay && weekdayLabelKey(day))
      .map(({ day, periods }) => ({
        label: translate(weekdayLabelKey(day)),
        value: formatOpenPeriods(periods) || translate('buyerDealerDetail.bizRest'),
      })),
  }
}

import type { MessageKey } from '@/locale/locale'

/** The short names of the days, from Monday. */
export const WEEKDAY_LABEL_KEYS: readonly MessageKey[] = [
  'common.weekday1',
  'common.weekday2',
  'common.weekday3',
  'common.weekday4',
  'common.weekday5',
  'common.weekday6',
  'common.weekday7',
]

/** The name of a day, 1 for Monday to 7 for Sunday; "" for any other number. */
export const weekdayLabelKey = (day: number): MessageKey => WEEKDAY_LABEL_KEYS[day - 1] ?? ''

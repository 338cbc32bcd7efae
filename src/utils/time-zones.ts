/*
 * Keeps a fixed table of zones to pick from, looks one up by its stored name and writes an offset
 * as text. Nothing here holds state that changes: a stored choice goes through findTimeZone to an
 * entry, whose offsetMinutes can go on to formatUtcOffset. The setting for the device's own zone
 * stands outside the table, so it has no entry and no fixed offset.
 */
import type { MessageKey } from '@/locale/locale'
import { pad2 } from './number-format'

/** One zone to show times in. Its offset is the same all year, whatever the real place does. */
export interface TimeZoneEntry {
  /** IANA name, by which the choice is stored. */
  value: string
  /** Minutes east of UTC. */
  offsetMinutes: number
  /** Message key of the name. */
  labelKey: MessageKey
}

/** The device's own zone, with its daylight saving. */
export const TIME_ZONE_AUTO = 'auto'

/** The zones that can be picked, from west to east. */
export const TIME_ZONES: readonly TimeZoneEntry[] = [
  { value: 'Pacific/Midway', offsetMinutes: -660, labelKey: 'common.tzMidway' },
  { value: 'Pacific/Honolulu', offsetMinutes: -600, labelKey: 'common.tzHonolulu' },
  { value: 'America/Anchorage', offsetMinutes: -540, labelKey: 'common.tzAnchorage' },
  { value: 'America/Los_Angeles', offsetMinutes: -480, labelKey: 'common.tzLosAngeles' },
  { value: 'America/Denver', offsetMinutes: -420, labelKey: 'common.tzDenver' },
  { value: 'America/Chicago', offsetMinutes: -360, labelKey: 'common.tzChicago' },
  { value: 'America/New_York', offsetMinutes: -300, labelKey: 'common.tzNewYork' },
  { value: 'America/Caracas', offsetMinutes: -240, labelKey: 'common.tzCaracas' },
  { value: 'America/Sao_Paulo', offsetMinutes: -180, labelKey: 'common.tzSaoPaulo' },
  { value: 'Atlantic/South_Georgia', offsetMinutes: -120, labelKey: 'common.tzSouthGeorgia' },
  { value: 'Atlantic/Azores', offsetMinutes: -60, labelKey: 'common.tzAzores' },
  { value: 'Europe/London', offsetMinutes: 0, labelKey: 'common.tzLondon' },
  { value: 'Europe/Paris', offsetMinutes: 60, labelKey: 'common.tzParis' },
  { value: 'Europe/Kyiv', offsetMinutes: 120, labelKey: 'common.tzKyiv' },
  { value: 'Europe/Moscow', offsetMinutes: 180, labelKey: 'common.tzMoscow' },
  { value: 'Asia/Tehran', offsetMinutes: 210, labelKey: 'common.tzTehran' },
  { value: 'Asia/Dubai', offsetMinutes: 240, labelKey: 'common.tzDubai' },
  { value: 'Asia/Kabul', offsetMinutes: 270, labelKey: 'common.tzKabul' },
  { value: 'Asia/Karachi', offsetMinutes: 300, labelKey: 'common.tzKarachi' },
  { value: 'Asia/Kolkata', offsetMinutes: 330, labelKey: 'common.tzKolkata' },
  { value: 'Asia/Kathmandu', offsetMinutes: 345, labelKey: 'common.tzKathmandu' },
  { value: 'Asia/Dhaka', offsetMinutes: 360, labelKey: 'common.tzDhaka' },
  { value: 'Asia/Yangon', offsetMinutes: 390, labelKey: 'common.tzYangon' },
  { value: 'Asia/Bangkok', offsetMinutes: 420, labelKey: 'common.tzBangkok' },
  { value: 'Asia/Shanghai', offsetMinutes: 480, labelKey: 'common.tzShanghai' },
  { value: 'Asia/Tokyo', offsetMinutes: 540, labelKey: 'common.tzTokyo' },
  { value: 'Australia/Darwin', offsetMinutes: 570, labelKey: 'common.tzDarwin' },
  { value: 'Australia/Sydney', offsetMinutes: 600, labelKey: 'common.tzSydney' },
  { value: 'Pacific/Noumea', offsetMinutes: 660, labelKey: 'common.tzNoumea' },
  { value: 'Pacific/Auckland', offsetMinutes: 720, labelKey: 'common.tzAuckland' },
  { value: 'Pacific/Tongatapu', offsetMinutes: 780, labelKey: 'common.tzTongatapu' },
  { value: 'Pacific/Kiritimati', offsetMinutes: 840, labelKey: 'common.tzKiritimati' },
]

/**
 * Compares the whole name, letter case included. TIME_ZONE_AUTO is not in the table, so it gives
 * undefined just as an unknown name does; a caller that treats the two differently has to check
 * for it first.
 */
export function findTimeZone(value: string): TimeZoneEntry | undefined {
  return TIME_ZONES.find((zone) => zone.value === value)
}

/** UTC+8, UTC-11, UTC+5:45. */
export function formatUtcOffset(offsetMinutes: number): string {
  // The sign is set apart before the division, because rounding down and the remainder disagree
  // below zero: -90 / 60 is floored to -2, while -90 % 60 is -30. An offset of 0 takes the plus
  // and gives UTC+0.
  const sign = offsetMinutes < 0 ? '-' : '+'
  const minutes = Math.abs(offsetMinutes)
  const rest = minutes % 60
  // 345 makes 5 hours with 45 left, so UTC+5:45. 480 leaves nothing, and the colon goes together
  // with the minutes: UTC+8.
  return `UTC${sign}${Math.floor(minutes / 60)}${rest ? `:${pad2(rest)}` : ''}`
}

import { shallowRef } from 'vue'
import { readText, writeText } from '@/platform/storage'
import { findTimeZone, TIME_ZONE_AUTO } from '@/utils/time-zones'

export const STORAGE_KEY_TIMEZONE = 'velmor.timezone'

/** The zone that times are shown in: "auto" or the name of one of `TIME_ZONES`. */
export const currentTimeZone = shallowRef(TIME_ZONE_AUTO)

/** Shows times in another zone from now on; an unknown one changes nothing. */
export function setTimeZone(value: string): void {
  if (value === currentTimeZone.value) return
  if (value !== TIME_ZONE_AUTO && !findTimeZone(value)) return
  currentTimeZone.value = value
  writeText(STORAGE_KEY_TIMEZONE, value)
}

/** Takes up the zone that the user picked in an earlier run. */
export function restoreTimeZone(): void {
  const stored = readText(STORAGE_KEY_TIMEZONE)
  if (findTimeZone(stored)) currentTimeZone.value = stored
}

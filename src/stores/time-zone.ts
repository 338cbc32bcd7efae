import { shallowRef, type ShallowRef } from 'vue'
import { readText, writeText } from '@/platform/storage'
import { findTimeZone, TIME_ZONE_AUTO } from '@/utils/time-zones'

export const STORAGE_KEY_TIMEZONE = 'velmor.timezone'

const timeZone = shallowRef(TIME_ZONE_AUTO)
/** The zone that times are shown in: "auto" or the name of one of `TIME_ZONES`; `setTimeZone` changes it. */
export const currentTimeZone: Readonly<ShallowRef<string>> = timeZone

/** Shows times in another zone from now on; an unknown one changes nothing. */
export function setTimeZone(value: string): void {
  if (value === currentTimeZone.value) return
  if (value !== TIME_ZONE_AUTO && !findTimeZone(value)) return
  timeZone.value = value
  writeText(STORAGE_KEY_TIMEZONE, value)
}

/** Takes up the zone that the user picked in an earlier run. */
export function restoreTimeZone(): void {
  const stored = readText(STORAGE_KEY_TIMEZONE)
  if (findTimeZone(stored)) timeZone.value = stored
}

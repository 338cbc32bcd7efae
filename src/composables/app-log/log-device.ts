/*
 * Puts together the part of a log batch that is the same for each event in it: app, system,
 * language and an id kept in storage. `logDevice` reads these afresh at each call and cuts the
 * free texts to length, while the id is created once and then read back.
 */
import type { AppLogBatch } from '@/api/app-log'
import { currentLocale } from '@/locale/locale'
import { appInfo } from '@/platform/device/app-info'
import { deviceInfo } from '@/platform/device/device-info'
import { readText, writeText } from '@/platform/storage'
import { randomId } from '@/utils/random-id'
import { APP_KEY } from '@/utils/settings'
import { truncateText } from '@/utils/text'

const STORAGE_KEY_DEVICE_ID = 'velmor.deviceId'
const DEVICE_ID_FORM = 'xxxxxxxx-xxxx-xxxx-xxxx-xxxxxxxxxxxx'

const MAX_CHARS = 64
const MAX_MODEL_CHARS = 128

/**
 * Names as the batch carries them: "harmonyos" goes out as "harmony", and an `osName` without an
 * entry as "unknown".
 */
const PLATFORMS = new Map([
  ['android', 'android'],
  ['ios', 'ios'],
  ['harmonyos', 'harmony'],
])

/** The id of this installation, made at first use. */
export function getDeviceId(): string {
  // An empty text counts as no id, so a new one is made and stored.
  const stored = readText(STORAGE_KEY_DEVICE_ID)
  if (stored) return stored
  const deviceId = randomId(DEVICE_ID_FORM)
  writeText(STORAGE_KEY_DEVICE_ID, deviceId)
  return deviceId
}

/** What every batch tells of app and device. */
export function logDevice(): Omit<AppLogBatch, 'logs'> {
  const { version, versionCode } = appInfo()
  const { osName, osVersion, model } = deviceInfo()
  return {
    appKey: APP_KEY,
    platform: PLATFORMS.get(osName) ?? 'unknown',
    appVersion: truncateText(version || '0.0.0', MAX_CHARS),
    buildNo: versionCode,
    osVersion: truncateText(osVersion, MAX_CHARS),
    deviceModel: truncateText(model, MAX_MODEL_CHARS),
    deviceId: truncateText(getDeviceId(), MAX_CHARS),
    lang: currentLocale.value,
  }
}

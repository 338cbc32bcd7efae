import { appInfo } from '@/platform/device/app-info'
import { deviceInfo } from '@/platform/device/device-info'
import { readText } from '@/platform/storage'
import { LOCALE_ZH, normalizeLocale, setLocale, STORAGE_KEY_LOCALE } from './locale'

const RETRY_MS = 1000

/**
 * Picks the language at launch: the user's choice, else the best that is set for the app, else that of the system.
 * Settles when its texts are there, since no screen can be drawn without them.
 */
export async function pickLaunchLocale(): Promise<void> {
  const wanted = [readText(STORAGE_KEY_LOCALE), ...appInfo().languages]
  const picked =
    wanted.map(normalizeLocale).find(Boolean) || normalizeLocale(deviceInfo().language) || LOCALE_ZH
  while (!(await setLocale(picked))) {
    await new Promise((resolve) => setTimeout(resolve, RETRY_MS))
  }
}

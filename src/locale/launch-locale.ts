import { restartAfterUpdate } from '@/platform/app-build'
import { appInfo } from '@/platform/device/app-info'
import { deviceInfo } from '@/platform/device/device-info'
import { readText } from '@/platform/storage'
import {
  LOCALE_EN,
  LOCALE_RU,
  LOCALE_ZH,
  normalizeLocale,
  setLocale,
  STORAGE_KEY_LOCALE,
  type Locale,
} from './locale'

const RETRY_MS = 1000

/** Belarusian, Kazakh, Kyrgyz, Tajik, Turkmen and Uzbek: who speaks them mostly reads Russian, too. */
const NEAR_RUSSIAN = /^\s*(be|kk|ky|tg|tk|uz)(?![a-z])/i

/** The app's language for somebody whose device names another one, "" when there is none. */
const understood = (tag: string): Locale | '' =>
  normalizeLocale(tag) || (NEAR_RUSSIAN.test(tag) ? LOCALE_RU : '')

/** The best that is set for the app, else that of the system. Elsewhere more people read English than Chinese. */
function deviceLocale(): Locale {
  const { languages } = appInfo()
  const set = languages.map(understood).find(Boolean)
  if (set) return set
  const { language } = deviceInfo()
  return understood(language) || ([...languages, language].some(Boolean) ? LOCALE_EN : LOCALE_ZH)
}

/**
 * Picks the language at launch: the user's choice, else one that the device names. Settles when its texts are there,
 * since no screen can be drawn without them.
 */
export async function pickLaunchLocale(): Promise<void> {
  const picked = normalizeLocale(readText(STORAGE_KEY_LOCALE)) || deviceLocale()
  while (!(await setLocale(picked))) {
    await restartAfterUpdate()
    await new Promise((resolve) => setTimeout(resolve, RETRY_MS))
  }
}

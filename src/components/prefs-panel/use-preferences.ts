import { onBeforeUnmount, reactive, ref, watch } from 'vue'
import {
  currentLocale,
  setLocale,
  STORAGE_KEY_LOCALE,
  translate,
  type Locale,
} from '@/locale/locale'
import { restartAfterUpdate } from '@/platform/app-build'
import { showToast } from '@/platform/device/toast'
import { writeText } from '@/platform/storage'
import { currentCurrency, setCurrency } from '@/stores/currency'
import { currentTimeZone, setTimeZone } from '@/stores/time-zone'
import { prefsPanelOpen } from './prefs-panel-open'

/** All screens change at once; that is not to be seen beneath a sheet that is still on its way out. */
const APPLY_MS = 320

interface Preferences {
  language: Locale
  currency: string
  timeZone: string
}

const inUse = (): Preferences => ({
  language: currentLocale.value,
  currency: currentCurrency.value,
  timeZone: currentTimeZone.value,
})

/** What was confirmed last, while the texts of its language are on their way. */
let underWay: Preferences | undefined

async function applyPreferences(preferences: Preferences) {
  const { language, currency, timeZone } = preferences
  const applyOthers = () => {
    setCurrency(currency)
    setTimeZone(timeZone)
  }
  underWay = preferences
  const isThere = await setLocale(language, applyOthers)
  // Something else has been confirmed meanwhile.
  if (underWay !== preferences) return
  // The app that starts anew does so with what is stored below.
  const comesAnew = !isThere && (await restartAfterUpdate())
  if (underWay !== preferences) return
  underWay = undefined
  if (!isThere) applyOthers()
  if (isThere || comesAnew) writeText(STORAGE_KEY_LOCALE, language)
  else showToast(translate('common.networkError'))
}

/** What is chosen in the preferences while they are open, and how it takes effect. */
export function usePreferences() {
  const selection = reactive(inUse())
  const openedAt = ref(0)
  let timer: ReturnType<typeof setTimeout> | undefined

  function apply() {
    timer = undefined
    void applyPreferences({ ...selection })
  }

  /** Choices that were confirmed are never lost. */
  function applyPending() {
    if (!timer) return
    clearTimeout(timer)
    apply()
  }

  function confirm() {
    prefsPanelOpen.value = false
    clearTimeout(timer)
    timer = setTimeout(apply, APPLY_MS)
  }

  watch(prefsPanelOpen, (open) => {
    if (!open) return
    applyPending()
    Object.assign(selection, underWay ?? inUse())
    openedAt.value = Date.now()
  })
  onBeforeUnmount(applyPending)

  return { selection, openedAt, confirm }
}

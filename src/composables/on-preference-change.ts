import { watch } from 'vue'
import { currentLocale } from '@/locale/locale'
import { currentCurrency } from '@/stores/currency'
import { currentTimeZone } from '@/stores/time-zone'

// Preferences that change together run the callback once.

/** For what is made of texts and prices: runs when the language or the display currency changes. */
export function onLocaleOrCurrencyChange(callback: () => unknown): void {
  watch([currentLocale, currentCurrency], () => void callback())
}

/** For what is made of texts and times: runs when the language or the time zone changes. */
export function onLocaleOrTimeZoneChange(callback: () => unknown): void {
  watch([currentLocale, currentTimeZone], () => void callback())
}

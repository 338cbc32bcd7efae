import { SUPPORTED_LOCALES, translate, type Locale } from '@/locale/locale'
import { currencyDisplayName, currencyOptions } from '@/stores/currency'
import { formatTimeOfDay } from '@/utils/date-format'
import { currencySymbol, SUPPORTED_CURRENCIES } from '@/utils/money-format'
import { formatUtcOffset, TIME_ZONE_AUTO, TIME_ZONES } from '@/utils/time-zones'

/** One of several to choose from; `on` marks the chosen one. */
interface PrefsOption {
  key: string
  text: string
  on: boolean
}

export interface PrefsLanguageItem extends PrefsOption {
  key: Locale
}

export interface PrefsCurrencyCell extends PrefsOption {
  symbol: string
}

/** Two cells, or one at the end. */
export interface PrefsCurrencyRow {
  key: string
  cells: readonly PrefsCurrencyCell[]
}

export interface PrefsZoneRow extends PrefsOption {
  /** The distance from UTC; empty for the device's own zone. */
  meta: string
  clock: string
}

export const buildLanguageItems = (selected: Locale): PrefsLanguageItem[] =>
  SUPPORTED_LOCALES.map((key) => ({
    key,
    text: translate(`locale.${key}`),
    on: key === selected,
  }))

/** The currencies that the backend offers; the app's own until it has told. */
export function buildCurrencyRows(selected: string): PrefsCurrencyRow[] {
  const offered = currencyOptions.value.map(({ code }) => code).filter(Boolean)
  const cells = (offered.length ? offered : SUPPORTED_CURRENCIES).map((key) => ({
    key,
    symbol: currencySymbol(key),
    text: currencyDisplayName(key),
    on: key === selected,
  }))
  return Array.from({ length: Math.ceil(cells.length / 2) }, (_, row) => ({
    key: `row-${row}`,
    cells: cells.slice(2 * row, 2 * row + 2),
  }))
}

/** All zones with their time of day at an instant, the device's own first. */
export function buildZoneRows(selected: string, instant: number): PrefsZoneRow[] {
  const row = (key: string, text: string, meta: string) => ({
    key,
    text,
    meta,
    clock: formatTimeOfDay(instant, key),
    on: key === selected,
  })
  return [
    row(TIME_ZONE_AUTO, translate('common.timezoneAuto'), ''),
    ...TIME_ZONES.map(({ value, labelKey, offsetMinutes }) =>
      row(value, translate(labelKey), formatUtcOffset(offsetMinutes)),
    ),
  ]
}

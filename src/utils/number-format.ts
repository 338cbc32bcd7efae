/** Keeps a number and what belongs to it on one line. */
export const NO_BREAK_SPACE = '\u00a0'

/** From the largest: where a unit begins, and what stands behind the number in English and in Russian. */
const COMPACT_UNITS = [
  { size: 1_000_000_000, en: 'B', ru: 'млрд' },
  { size: 1_000_000, en: 'M', ru: 'млн' },
  { size: 1_000, en: 'k', ru: 'тыс.' },
] as const

const TEN_THOUSAND = 10_000
/** Bytes. */
export const MB = 1024 * 1024
const GB = 1024 * MB

/** With a leading "0" below 10. */
export function pad2(value: number): string {
  return String(value).padStart(2, '0')
}

/** To a whole number, with "," between thousands: 1,234,567. */
export function groupThousands(value: number): string {
  return String(Math.round(value)).replace(/\B(?=(\d{3})+$)/g, ',')
}

/** With one decimal, or none when it is 0: 12.3, 12. */
export function oneDecimalText(value: number): string {
  return String(Math.round(value * 10) / 10)
}

function compactUnit(value: number) {
  return COMPACT_UNITS.find(({ size }) => value >= size)
}

/** Thousands and more in short: 17.3k, 1.2M. */
export function formatCompactEn(value: number): string {
  const unit = compactUnit(value)
  return unit ? oneDecimalText(value / unit.size) + unit.en : groupThousands(value)
}

/** Thousands and more in short: 17.3 тыс., 1.2 млн. */
export function formatCompactRu(value: number): string {
  const unit = compactUnit(value)
  if (!unit) return groupThousands(value)
  return oneDecimalText(value / unit.size) + NO_BREAK_SPACE + unit.ru
}

/** A mileage in units of 10,000 km, as the language counts; the caller adds "km". "" for none. */
export function formatMileage(mileage: number, locale: string): string {
  if (!(mileage > 0)) return ''
  if (locale === 'en') return formatCompactEn(mileage * TEN_THOUSAND)
  if (locale === 'ru') return formatCompactRu(mileage * TEN_THOUSAND)
  return `${mileage}万`
}

/** Views, plays and the like, from 10,000 on in short: 1.2万. "" for none. */
export function formatCount(count: number): string {
  if (!(count > 0)) return ''
  return count < TEN_THOUSAND ? String(count) : `${oneDecimalText(count / TEN_THOUSAND)}万`
}

/** A media duration: 0:59, 1:02:05. "" for none. */
export function formatDuration(seconds: number): string {
  if (!(seconds > 0)) return ''
  const hours = Math.floor(seconds / 3600)
  const minutes = Math.floor(seconds / 60) % 60
  const start = hours > 0 ? `${hours}:${pad2(minutes)}` : minutes
  return `${start}:${pad2(Math.floor(seconds) % 60)}`
}

/** A file or storage size: 2 KB, 1.0 MB, 3.4 GB. */
export function formatFileSize(bytes: number): string {
  if (bytes >= GB) return `${(bytes / GB).toFixed(1)} GB`
  if (bytes >= MB) return `${(bytes / MB).toFixed(1)} MB`
  return `${Math.round(bytes / 1024)} KB`
}

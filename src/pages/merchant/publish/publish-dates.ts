import { clamp } from '@/utils/clamp'
import { pad2 } from '@/utils/number-format'
import type { PublishFieldKey } from './publish-fields'

/** Days are the moments at which they begin, on the device's clock. */
interface DayLimits {
  min: number
  max: number
}

const FIRST_YEAR = 1990
const INSURED_YEARS = 5

/** From 1990 to the end of this year; an insurance ends later. */
export function dateLimits(field: PublishFieldKey, now: Date): DayLimits {
  const lastYear = now.getFullYear() + (field === 'insuranceDueDate' ? INSURED_YEARS : 0)
  return { min: new Date(FIRST_YEAR, 0, 1).getTime(), max: new Date(lastYear, 11, 31).getTime() }
}

/** The day that a text such as 2024-05-31 names, else today, within the limits. */
export function dayOfText(text: string, { min, max }: DayLimits, now: Date): number {
  const [, year, month, day] = (/^(\d{4})-(\d\d)-(\d\d)/.exec(text) ?? []).map(Number)
  const isDate = year! > 0 && month! >= 1 && month! <= 12 && day! >= 1 && day! <= 31
  const date = isDate
    ? new Date(year!, month! - 1, day)
    : new Date(now.getFullYear(), now.getMonth(), now.getDate())
  return clamp(date.getTime(), min, max)
}

export function textOfDay(day: number): string {
  const date = new Date(day)
  return [date.getFullYear(), pad2(date.getMonth() + 1), pad2(date.getDate())].join('-')
}

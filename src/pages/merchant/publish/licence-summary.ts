/*
 * Turns a recognition result into what the merchant is shown: a VIN, the readable fields in a
 * fixed order and the reasons to look again. The helpers at the end answer questions about such a
 * summary.
 */
import type { LicenceField, LicenceOcrResult } from '@/api/licence'

/** What the merchant is shown of a licence, in this order. */
export const LICENCE_FIELD_ORDER = [
  'plateNo',
  'owner',
  'vehicleType',
  'issueDate',
  'registerDate',
  'useCharacter',
  'model',
  'engineNo',
  'address',
] as const

export type LicenceFieldKey = (typeof LICENCE_FIELD_ORDER)[number]

/** Why the VIN that was read may be wrong. */
export type LicenceReviewKey =
  'missing' | 'length' | 'chars' | 'checkDigit' | 'candidates' | 'corrected' | 'warnings'

export interface LicenceSummary {
  /**
   * Trimmed; "" when neither the check nor the fields gave one.
   */
  vin: string
  /** Those that could be read. */
  fields: readonly { key: LicenceFieldKey; value: string }[]
  /** Notes of the recognition service. */
  warnings: readonly string[]
  reviewKeys: readonly LicenceReviewKey[]
}

export function summarizeLicence({ fields, vin: check, warnings }: LicenceOcrResult) {
  // An absent or blank field becomes "", which the filter below drops.
  const read = (key: LicenceField) => fields[key]?.value?.trim() ?? ''
  // With `||` a blank value of the check gives way to the field as well.
  const vin = check.value?.trim() || read('vin')
  // Without a VIN its checks say nothing, so `missing` replaces them all.
  const doubts: Partial<Record<LicenceReviewKey, boolean>> = vin
    ? {
        length: !check.lengthOk,
        chars: !check.charsOk,
        checkDigit: !check.checkDigitPassed,
        candidates: check.candidates.length > 1,
        corrected: check.corrected,
      }
    : { missing: true }
  // The order of these properties is the order of `reviewKeys`, with `warnings` last.
  const reviews = { ...doubts, warnings: warnings.length > 0 }
  return {
    vin,
    fields: LICENCE_FIELD_ORDER.map((key) => ({ key, value: read(key) })).filter(
      ({ value }) => value,
    ),
    warnings,
    reviewKeys: (Object.keys(reviews) as LicenceReviewKey[]).filter((key) => reviews[key]),
  } satisfies LicenceSummary
}

export const needsReview = (summary: LicenceSummary | undefined) =>
  !!summary && summary.reviewKeys.length > 0

export const recognizedCount = ({ fields, vin }: LicenceSummary) => fields.length + (vin ? 1 : 0)

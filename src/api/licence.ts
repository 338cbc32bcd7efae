/** What was read on the photo of a Chinese vehicle licence. */
export interface LicenceOcrResult {
  fields: Partial<Record<LicenceField, { value: string }>>
  vin: LicenceVinCheck
  validation: LicenceValidation
  /** Notes for the merchant. */
  warnings: string[]
  image: LicenceImageMeta
  elapsedMs: number
  tier: string
}

export type LicenceField =
  | 'plateNo'
  | 'owner'
  | 'vehicleType'
  | 'issueDate'
  | 'registerDate'
  | 'useCharacter'
  | 'model'
  | 'engineNo'
  | 'address'
  | 'vin'

export interface LicenceVinCheck {
  /** The field "vin" stands in for a missing one. */
  value?: string | null
  lengthOk: boolean
  charsOk: boolean
  checkDigitPassed: boolean
  corrected: boolean
  corrections: string[]
  source: string
  /** Several when the readings differ. */
  candidates: string[]
}

export interface LicenceValidation {
  plateNoValid: boolean
  issueDateValid: boolean
  registerDateValid: boolean
}

export interface LicenceImageMeta {
  origWidth: number
  origHeight: number
  width: number
  height: number
  scaled: boolean
  rotatedByExif: boolean
  scaleRatio: number
}

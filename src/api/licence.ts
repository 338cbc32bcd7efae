import { optional } from '@/utils/record'
import { ApiError, isNetworkError, NETWORK_ERROR_CODE } from './api-error'
import { startUpload, type Upload } from './upload'

export const LicenceVinCheck = {
  ...optional({
    /** The field "vin" stands in for a missing one. */
    value: '',
  }),
  lengthOk: false,
  charsOk: false,
  checkDigitPassed: false,
  corrected: false,
  corrections: [''],
  source: '',
  /** Several when the readings differ. */
  candidates: [''],
}
export type LicenceVinCheck = typeof LicenceVinCheck

export const LicenceValidation = {
  plateNoValid: false,
  issueDateValid: false,
  registerDateValid: false,
}
export type LicenceValidation = typeof LicenceValidation

export const LicenceImageMeta = {
  origWidth: 0,
  origHeight: 0,
  width: 0,
  height: 0,
  scaled: false,
  rotatedByExif: false,
  scaleRatio: 0,
}
export type LicenceImageMeta = typeof LicenceImageMeta

/** What was read on the photo of a Chinese vehicle licence. */
export const LicenceOcrResult = {
  fields: {} as Partial<Record<LicenceField, { value: string }>>,
  vin: LicenceVinCheck,
  validation: LicenceValidation,
  /** Notes for the merchant. */
  warnings: [''],
  image: LicenceImageMeta,
  elapsedMs: 0,
  tier: '',
}
export type LicenceOcrResult = typeof LicenceOcrResult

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

const RECOGNITION_TIMEOUT_MS = 45_000

/**
 * Reads a photo of a vehicle licence. It shows no toast and does not try again; the caller can end it by the running
 * upload that it is handed.
 */
export async function recognizeLicence(
  path: string,
  onStart?: (upload: Upload<LicenceOcrResult>) => void,
): Promise<LicenceOcrResult> {
  const upload = startUpload(
    'POST /user/dealer/vehicle-license/recognize',
    LicenceOcrResult,
    path,
    { timeout: RECOGNITION_TIMEOUT_MS },
  )
  onStart?.(upload)
  try {
    return await upload.reply
  } catch (failure) {
    // The page has a text of its own for a reply that did not come or cannot be read.
    if (isNetworkError(failure)) throw new ApiError(NETWORK_ERROR_CODE, '')
    throw failure
  }
}

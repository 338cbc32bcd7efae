import { ApiError, apiErrorCode, isNetworkError, NETWORK_ERROR_CODE } from './api-error'
import { expireSession, runRefreshHook } from './http-hooks'
import { startUpload, type Upload } from './upload'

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

const RECOGNITION_TIMEOUT_MS = 45_000

async function renewSession() {
  if ((await runRefreshHook()) === 'expired') expireSession()
}

/**
 * Reads a photo of a vehicle licence. It shows no toast and does not try again; the caller can end it by the running
 * upload that it is handed.
 */
export async function recognizeLicence(
  path: string,
  onStart?: (upload: Upload<LicenceOcrResult>) => void,
): Promise<LicenceOcrResult> {
  const upload = startUpload('POST /user/dealer/vehicle-license/recognize', path, {
    timeout: RECOGNITION_TIMEOUT_MS,
  })
  onStart?.(upload)
  try {
    return await upload.reply
  } catch (failure) {
    // The next try shall find a session that is up to date, or none.
    if (apiErrorCode(failure) === 401) void renewSession()
    // The page has a text of its own for a reply that did not come or cannot be read.
    if (isNetworkError(failure)) throw new ApiError(NETWORK_ERROR_CODE, '')
    throw failure
  }
}

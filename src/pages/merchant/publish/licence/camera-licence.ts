import { shallowRef } from 'vue'
import type { LicenceSummary } from '../licence-summary'

/** A photo of the camera page, and what was read on it. */
export interface CameraLicenceResult {
  path: string
  /** Its object key, "" when it is not to be kept. */
  key: string
  summary: LicenceSummary
}

/** What the camera page hands to the page below, which takes it out when it comes into sight. */
export const cameraLicenceResult = shallowRef<CameraLicenceResult>()

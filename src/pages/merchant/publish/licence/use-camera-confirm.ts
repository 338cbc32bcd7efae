import { ref } from 'vue'
import { apiErrorMessage } from '@/api/api-error'
import { recognizeLicence } from '@/api/licence'
import { uploadOssFile } from '@/api/object-storage'
import { reportMistake } from '@/composables/actions/report-mistake'
import { translate } from '@/locale/locale'
import { shrinkPicture } from '@/utils/shrink-picture'
import { deleteLicencePhoto } from '../licence-draft'
import { summarizeLicence } from '../licence-summary'
import { cameraLicenceResult } from './camera-licence'

const LONGEST_SIDE = 1600
const QUALITY = 85

/**
 * Reads a photo and saves it at the same time, for the page that has opened the camera.
 *
 * @param keep the photo is to be saved
 */
export function useCameraConfirm(keep: boolean) {
  /** The photo that is on its way, "" when none is. */
  const preview = ref('')
  const processError = ref('')
  let current = {}
  let endSaving = () => {}

  function cancel(): void {
    current = {}
    endSaving()
    preview.value = processError.value = ''
  }

  /** True when the result is handed over. */
  async function confirm(photo: string): Promise<boolean> {
    cancel()
    const own = current
    preview.value = photo
    try {
      const path = await shrinkPicture(photo, LONGEST_SIDE, QUALITY)
      if (own !== current) return false
      const [result, stored] = await Promise.all([
        recognizeLicence(path),
        keep ? uploadOssFile(path, ({ abort }) => (endSaving = abort)) : undefined,
      ])
      const key = stored?.key ?? ''
      if (own !== current) {
        deleteLicencePhoto(key)
        return false
      }
      cameraLicenceResult.value = { path, key, summary: summarizeLicence(result) }
      return true
    } catch (error) {
      reportMistake(error)
      if (own !== current) return false
      preview.value = ''
      processError.value = apiErrorMessage(error, translate('merchantLicence.cameraProcessFailed'))
      return false
    }
  }

  return { preview, processError, confirm, cancel }
}

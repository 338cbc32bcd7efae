/*
 * Drives the page on which a merchant has a licence read. A picture from the album is read here,
 * while the camera page delivers a finished result that is picked up when this page shows again;
 * both feed the same photo, summary and state. `apply`, `manual` and `saveOnly` write the shared
 * draft before they leave, `cancel` just leaves.
 */
import { ref, shallowRef } from 'vue'
import { apiErrorMessage } from '@/api/api-error'
import { recognizeLicence } from '@/api/licence'
import { reportMistake } from '@/composables/actions/report-mistake'
import { useActions } from '@/composables/actions/use-actions'
import { useLeavePage } from '@/composables/actions/use-leave-page'
import { useFormOwner } from '@/composables/forms/use-form-owner'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { openPage, replacePage } from '@/platform/pages/navigation'
import { onPageShow, onPageUnload } from '@/platform/pages/page-hooks'
import { chooseImages, openablePicture } from '@/utils/choose-images'
import { PAGE_LICENCE_CAMERA, PAGE_VEHICLE_PUBLISH } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { checkLicenceImage, licenceDraft } from '../licence-draft'
import { summarizeLicence, type LicenceSummary } from '../licence-summary'
import { cameraLicenceResult } from './camera-licence'
import { useLicencePhoto } from './use-licence-photo'

export type LicenceState = 'idle' | 'recognizing' | 'result' | 'error'

/** Reads a licence from a photo, and takes what was read and the photo to the form of the listing. */
export function useLicenceFlow() {
  useFormOwner()
  const leavePage = useLeavePage(() => replacePage(PAGE_VEHICLE_PUBLISH))
  const photo = useLicencePhoto()
  const summary = shallowRef(licenceDraft.value.summary)
  const state = ref<LicenceState>(summary.value ? 'result' : 'idle')
  const errorMsg = ref('')
  /** The photo that is being read, or could not be. */
  let path = ''
  // Calls off the reading under way; set only once its request has started.
  let giveUp: (() => void) | undefined

  /** What is still being read counts for nothing. */
  function stopReading() {
    giveUp?.()
    giveUp = undefined
  }

  async function recognize(): Promise<void> {
    stopReading()
    state.value = 'recognizing'
    summary.value = undefined
    // Belongs to this call alone. `giveUp` clears it before it aborts, so an answer or error that
    // still arrives cannot overwrite the state of a later reading.
    let isCurrent = true
    try {
      const result = await recognizeLicence(path, (upload) => {
        giveUp = () => {
          isCurrent = false
          upload.abort()
        }
      })
      if (!isCurrent) return
      summary.value = summarizeLicence(result)
      state.value = 'result'
    } catch (error) {
      reportMistake(error)
      if (!isCurrent) return
      errorMsg.value = apiErrorMessage(error, translate('merchantLicence.errNetwork'))
      state.value = 'error'
    }
  }

  async function pick(source: 'camera' | 'album'): Promise<void> {
    if (state.value === 'recognizing') return
    if (source === 'camera') {
      await openPage(pageUrl(PAGE_LICENCE_CAMERA, { keep: photo.savePhoto.value ? 1 : 0 }))
      return
    }
    const { paths, sizes } = await chooseImages({ count: 1, sourceType: ['album'] })
    if (!paths[0]) return
    const problem = checkLicenceImage(paths[0], sizes[0]!)
    if (problem) return showToast(translate(problem))
    const picked = await openablePicture(paths[0])
    if (!picked) return
    // The former photo is given up only here, so a refused or unopenable picture leaves the page
    // as it was.
    path = picked
    // With the switch on this starts the upload without waiting for it, so the photo is saved and
    // read at the same time.
    photo.take(path)
    await recognize()
  }

  onPageShow(() => {
    const shot = cameraLicenceResult.value
    if (!shot) return
    // Taken out, or the next showing of the page would apply the same shot again over whatever was
    // picked since.
    cameraLicenceResult.value = undefined
    stopReading()
    // With an empty key `take` uploads the shot itself if the switch is on.
    photo.take(shot.path, shot.key)
    summary.value = shot.summary
    state.value = 'result'
  })
  onPageUnload(stopReading)

  /** Goes back to the form with the photo, and with what was read if that is to be used. */
  function takeBack(read?: LicenceSummary): Promise<void> {
    // The hand-over has to come before leaving: a saved photo that is not handed over is deleted
    // when the page's scope ends.
    licenceDraft.value = { photo: photo.handOver(), summary: read }
    return leavePage()
  }

  const saveIfWanted = () => (photo.savePhoto.value ? photo.save() : undefined)

  const { busy: leaving, ...ways } = useActions({
    async apply() {
      if (!summary.value?.vin) {
        showToast(translate('merchantLicence.useNoVin'))
        return false
      }
      await saveIfWanted()
      await takeBack(summary.value)
    },

    async manual() {
      await saveIfWanted()
      await takeBack()
    },

    async saveOnly() {
      await photo.save()
      // `save` also resolves after a failed upload, so success is read from `saved`. `apply` and
      // `manual` go on without the photo, but here it is all there is to take back.
      if (!photo.saved.value) return false
      await takeBack()
    },
  })

  return {
    photo,
    summary,
    state,
    errorMsg,
    pick,
    leaving,
    ...ways,
    retake: () => pick('camera'),
    retry: recognize,
    cancel: () => leavePage(),

    removePhoto(): void {
      // Otherwise an answer on its way would bring the summary back.
      stopReading()
      photo.remove()
      summary.value = undefined
      state.value = 'idle'
    },
  }
}

export type LicenceFlow = ReturnType<typeof useLicenceFlow>

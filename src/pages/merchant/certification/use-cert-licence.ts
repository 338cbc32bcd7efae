import { computed, onScopeDispose, ref } from 'vue'
import { uploadOssFile } from '@/api/object-storage'
import { useActions } from '@/composables/actions/use-actions'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { chooseImages } from '@/utils/choose-images'
import { MB } from '@/utils/number-format'

const MAX_MEGABYTES = 20

/** The photo of the business licence. Another one takes its place once it is uploaded. */
export function useCertLicence() {
  /** Object key or address of the stored photo, "" when there is none. */
  const licenseKey = ref('')
  /** The key that the form was filled with. */
  let storedKey = ''
  /** The picked file. */
  const picked = ref('')
  let endUpload = () => {}

  const { busy: uploading, upload } = useActions({
    async upload(path: string) {
      picked.value = path
      try {
        licenseKey.value = (await uploadOssFile(path, ({ abort }) => (endUpload = abort))).key
      } catch (error) {
        // The stored photo counts on; without one, the picked file stays and can be tried again.
        if (licenseKey.value) picked.value = ''
        throw error
      }
    },
  })

  async function pick(): Promise<void> {
    if (uploading.value) return
    const { paths, sizes } = await chooseImages({ count: 1, drawable: true })
    if (!paths[0]) return
    if (sizes[0]! > MAX_MEGABYTES * MB) {
      showToast(translate('merchantCertification.errLicenseTooLarge', [MAX_MEGABYTES]))
    } else {
      await upload(paths[0])
    }
  }

  function show(key: string): void {
    picked.value = ''
    licenseKey.value = key
  }

  function setExisting(key: string): void {
    storedKey = key
    show(key)
  }

  onScopeDispose(() => endUpload())

  return {
    licenseKey,
    previewUrl: computed(() => picked.value || licenseKey.value),
    uploading,
    /** What is shown did not arrive. */
    failed: computed(() => picked.value !== '' && !licenseKey.value && !uploading.value),
    pick,
    /** Takes the photo away, also while it is on its way. */
    clear() {
      show('')
      endUpload()
    },
    setExisting,
    isUnsaved: () => (picked.value || licenseKey.value) !== storedKey,
  }
}

export type CertLicence = ReturnType<typeof useCertLicence>

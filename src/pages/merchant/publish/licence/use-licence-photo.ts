import { computed, onScopeDispose, ref } from 'vue'
import { uploadOssFile } from '@/api/object-storage'
import { reportMistake } from '@/composables/actions/report-mistake'
import {
  deleteLicencePhoto,
  emptyLicencePhoto,
  hasLicence,
  isLicenceSaved,
  licenceDraft,
  removedLicence,
  type LicencePhotoDraft,
} from '../licence-draft'

/**
 * The photo of a licence, which is kept with the listing if the merchant likes. Until it is handed over the listing has
 * the photo that it had.
 */
export function useLicencePhoto() {
  /** The photo that was taken here, and its object key once it is saved. */
  const taken = ref('')
  const key = ref('')
  const savePhoto = ref(true)
  const saving = ref(false)
  const saveFailed = ref(false)
  let upload: Promise<void> | undefined
  let endUpload = () => {}
  let isHandedOver = false

  /** What the listing will have. */
  const photo = computed((): LicencePhotoDraft => {
    const former = licenceDraft.value.photo
    if (key.value) return { ...former, previewUrl: taken.value, newKey: key.value, cleared: false }
    // The photo of another licence says nothing about this one.
    const isOutdated = former.newKey && (taken.value || !savePhoto.value)
    const { existing } = former
    return isOutdated ? { ...emptyLicencePhoto(), existing, cleared: !existing } : former
  })

  /** A photo that is saved here and not handed over belongs to nothing. */
  function drop() {
    if (!isHandedOver) deleteLicencePhoto(key.value)
    key.value = ''
    endUpload()
    upload = undefined
    saving.value = saveFailed.value = false
  }

  async function uploadTaken(): Promise<void> {
    saving.value = true
    saveFailed.value = false
    const own = uploadOssFile(taken.value, ({ abort }) => (endUpload = abort)).then(
      (stored) => {
        if (upload !== own) return deleteLicencePhoto(stored.key)
        key.value = stored.key
      },
      (error: unknown) => {
        reportMistake(error)
        if (upload === own) saveFailed.value = true
      },
    )
    upload = own
    await own
    if (upload !== own) return
    upload = undefined
    saving.value = false
  }

  /** Saves the photo, unless it is; who asks again meanwhile waits for the same upload. */
  async function save(): Promise<void> {
    if (taken.value && !key.value) await (upload ?? uploadTaken())
  }

  onScopeDispose(drop)

  return {
    photo,
    savePhoto,
    saving,
    saveFailed,
    save,
    photoUrl: computed(() => taken.value || photo.value.previewUrl),
    hasPhoto: computed(() => !!taken.value || hasLicence(photo.value)),
    saved: computed(() => (taken.value ? !!key.value : isLicenceSaved(photo.value))),

    /** Takes another photo; with its key when it is saved already. */
    take(path: string, savedKey = ''): void {
      drop()
      taken.value = path
      key.value = savedKey
      if (savePhoto.value) void save()
    },

    toggleSave(on: boolean): void {
      savePhoto.value = on
      if (on) void save()
      else drop()
    },

    /** Takes the photo from the listing, too, however the page is left. */
    remove(): void {
      drop()
      taken.value = ''
      deleteLicencePhoto(licenceDraft.value.photo.newKey)
      licenceDraft.value = { photo: removedLicence(licenceDraft.value.photo) }
    },

    /** Gives the photo to the listing. */
    handOver(): LicencePhotoDraft {
      const former = licenceDraft.value.photo
      if (former.newKey !== photo.value.newKey) deleteLicencePhoto(former.newKey)
      isHandedOver = true
      return photo.value
    },
  }
}

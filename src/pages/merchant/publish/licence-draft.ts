import { shallowRef } from 'vue'
import { quietly } from '@/api/error-toast'
import { isHttpUrl } from '@/api/object-address'
import { deleteOssObject } from '@/api/object-storage'
import type { MessageKey } from '@/locale/locale'
import { MB } from '@/utils/number-format'
import type { LicenceSummary } from './licence-summary'

/** The photo of the licence that is to be kept with the listing. */
export interface LicencePhotoDraft {
  /** A local path, an address or a key; "" when there is nothing to show. */
  readonly previewUrl: string
  /** The object key of a photo that was uploaded since the form was opened. */
  readonly newKey: string
  /** The listing had a photo when the form was opened. */
  readonly existing: boolean
  /** The listing is to have none, also if it got one by a save that was never answered. */
  readonly cleared: boolean
}

/** What the form of a listing and the pages that read a licence hand to each other. */
export interface LicenceDraft {
  readonly photo: LicencePhotoDraft
  /** Of the last licence that was read. */
  readonly summary?: LicenceSummary
}

export const emptyLicencePhoto = (): LicencePhotoDraft => ({
  previewUrl: '',
  newKey: '',
  existing: false,
  cleared: false,
})

export const emptyLicenceDraft = (): LicenceDraft => ({ photo: emptyLicencePhoto() })

export const licenceDraft = shallowRef(emptyLicenceDraft())

/** The listing will have the photo. */
export const isLicenceSaved = ({ newKey, existing, cleared }: LicencePhotoDraft) =>
  !!newKey || (existing && !cleared)

/** There is a photo, be it only to look at. */
export const hasLicence = (photo: LicencePhotoDraft) => !!photo.previewUrl || isLicenceSaved(photo)

/** The photo that a listing has, given its address or key. */
export const storedLicence = (url = ''): LicencePhotoDraft => ({
  ...emptyLicencePhoto(),
  previewUrl: url,
  existing: !!url,
})

/** What is left of a photo that the merchant removes. */
export const removedLicence = ({ existing }: LicencePhotoDraft): LicencePhotoDraft => ({
  ...emptyLicencePhoto(),
  existing,
  cleared: true,
})

const LONGEST_KEY = 512

/** What is sent with the listing: another photo's key, "" to remove the stored one, undefined to leave it. */
export function licenceSubmitValue({ newKey, cleared }: LicencePhotoDraft): string | undefined {
  if (cleared) return ''
  const isKey = newKey && newKey.length <= LONGEST_KEY && !isHttpUrl(newKey)
  return isKey ? newKey : undefined
}

const LARGEST_BYTES = 20 * MB

/** What is wrong with a picked licence photo; "" for nothing. */
export function checkLicenceImage(path: string, bytes: number): MessageKey {
  if (!/\.(jpe?g|png)$/i.test(path)) return 'merchantLicence.errFormat'
  return bytes > LARGEST_BYTES ? 'merchantLicence.errTooLarge' : ''
}

/** Removes a photo that no listing refers to. One that stays does no harm. */
export function deleteLicencePhoto(key: string): void {
  if (key) quietly(() => deleteOssObject({ key, bucket: '' })).catch(() => {})
}

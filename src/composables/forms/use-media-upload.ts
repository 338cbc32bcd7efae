import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { tryResolveImageUrl, uploadOssFile } from '@/api/object-storage'
import { translate, type MessageKey } from '@/locale/locale'
import { fileAt } from '@/platform/device/pickers'
import { showToast } from '@/platform/device/toast'
import { chooseImages, openablePicture, type ChosenImages } from '@/utils/choose-images'
import { MB } from '@/utils/number-format'
import { reportMistake } from '../actions/report-mistake'

export const UPLOAD_STATUS_UPLOADING = 'uploading'
export const UPLOAD_STATUS_DONE = 'done'
export const UPLOAD_STATUS_ERROR = 'error'

/** One image of an upload list. */
export interface UploadRow {
  /** Never used again within the list. */
  readonly id: number
  /** The picked file; "" for an image that was stored before. */
  readonly localPath: string
  /** What to show: the picked file until the stored one has an address. */
  readonly url: string
  /** Object key, "" until the upload is done. */
  readonly key: string
  readonly status:
    typeof UPLOAD_STATUS_UPLOADING | typeof UPLOAD_STATUS_DONE | typeof UPLOAD_STATUS_ERROR
}

export type PrefillImage = Pick<UploadRow, 'url' | 'key'>

export interface MediaUploadOptions<Fields> {
  maxImages: number
  /** For each image as it is uploaded; without it every size will do. */
  maxMegabytes?: number
  /** Refuses what is damaged or no picture as soon as it is picked. */
  drawable?: boolean
  /** Says that an image is too large; {0} is the limit. */
  tooLargeText?: MessageKey
  /** Says that not all picked images have found room; {0} is the limit. Without it they are left out in silence. */
  fullText?: MessageKey
  /** Makes the file to upload out of the picked one, a smaller picture for example. */
  prepare?: (localPath: string) => Promise<string>
  /** What a picked image has besides, given its place in the list. */
  fields?: (index: number) => Fields
}

export type MediaUploader = ReturnType<typeof useMediaUploader>

/**
 * A list of images that the user picks and that are uploaded one after another, until the page is left. Their own fields
 * can be changed in `media`, whose rows are always replaced, never changed in place.
 *
 * @example
 * const { media, canAdd, pickImages, removeRow, keys } = useMediaUploader({
 *   maxImages: 12,
 *   prepare: shrinkPhoto,
 *   fields: (index) => ({ category: index === 0 ? 'main' : 'side' }),
 * })
 */
export function useMediaUploader<Fields extends object = object>({
  maxImages,
  maxMegabytes = Infinity,
  drawable,
  tooLargeText = 'common.errImageTooLarge',
  fullText,
  prepare,
  fields,
}: MediaUploadOptions<Fields>) {
  type Row = UploadRow & Fields
  const media = shallowRef<readonly Row[]>([])
  /** The system's picker is open. */
  const picking = ref(false)
  let nextId = 1

  const uploading = computed(() => media.value.some((row) => row.status === 'uploading'))
  const failed = computed(() => media.value.some((row) => row.status === 'error'))
  const canAdd = computed(() => media.value.length < maxImages)

  /** Changes a row that is still there; one that was removed meanwhile stays away. */
  function updateRow(id: number, change: Partial<UploadRow>) {
    media.value = media.value.map((row) => (row.id === id ? { ...row, ...change } : row))
  }

  /** The user is told so. */
  function isTooLarge(size: number): boolean {
    if (size <= maxMegabytes * MB) return false
    showToast(translate(tooLargeText, [maxMegabytes]))
    return true
  }

  /** What ends the uploads under way, by their rows. */
  const removals = new Map<number, () => void>()

  async function upload(id: number, localPath: string, removal: Promise<void>) {
    try {
      const path = prepare ? await prepare(localPath) : localPath
      if (!media.value.some((row) => row.id === id)) return
      if (prepare && isTooLarge(fileAt(path).size)) return removeRow(id)
      const { key } = await uploadOssFile(path, ({ abort }) => void removal.then(abort))
      const url = (await tryResolveImageUrl(key)) || localPath
      updateRow(id, { url, key, status: UPLOAD_STATUS_DONE })
    } catch (error) {
      // The row offers to try again.
      reportMistake(error)
      updateRow(id, { status: UPLOAD_STATUS_ERROR })
    }
  }

  /** Uploads an image of the list, also once more after a failure; settles when it is removed, too. */
  async function retryRow(id: number) {
    const localPath = media.value.find((row) => row.id === id)?.localPath
    if (!localPath) return
    updateRow(id, { url: localPath, key: '', status: UPLOAD_STATUS_UPLOADING })
    const removal = new Promise<void>((resolve) => removals.set(id, resolve))
    await Promise.race([upload(id, localPath, removal), removal])
    removals.delete(id)
  }

  /** Shows these rows in place of the list, and ends the uploads of those that are not among them. */
  function keepRows(rows: readonly Row[]) {
    media.value = rows
    for (const [id, end] of removals) if (!rows.some((row) => row.id === id)) end()
  }

  /** The picked files that are small enough, as many as there is room for. */
  function acceptFiles({ paths, sizes }: ChosenImages): string[] {
    const room = maxImages - media.value.length
    const accepted: string[] = []
    for (const [index, path] of paths.entries()) {
      // What is made smaller may have any size before.
      if (!prepare && isTooLarge(sizes[index]!)) continue
      if (accepted.length >= room) {
        if (fullText) showToast(translate(fullText, [maxImages]))
        break
      }
      accepted.push(path)
    }
    return accepted
  }

  /** Large photos take their time, in which they are in sight already. */
  async function refuseDamaged(rows: readonly Row[]) {
    for (const { id, localPath } of rows) {
      const path = await openablePicture(localPath)
      if (path) updateRow(id, { localPath: path, url: path })
      else removeRow(id)
    }
  }

  /** Lets the user pick so many images, or as many as there is room for, and uploads them. */
  async function pickImages(requested = 0): Promise<void> {
    const room = maxImages - media.value.length
    if (room <= 0) return
    // What is too much can be told of only when it comes.
    const count = fullText ? Infinity : requested > 0 ? Math.min(requested, room) : room
    picking.value = true
    const chosen = await chooseImages({ count })
    picking.value = false
    const rows = acceptFiles(chosen).map((path, index) => ({
      ...fields?.(media.value.length + index),
      id: nextId++,
      localPath: path,
      url: path,
      key: '',
      status: UPLOAD_STATUS_UPLOADING,
    })) as Row[]
    if (rows.length > 0) media.value = [...media.value, ...rows]
    if (drawable) await refuseDamaged(rows)
    for (const { id } of rows) await retryRow(id)
  }

  function removeRow(id: number): void {
    keepRows(media.value.filter((row) => row.id !== id))
  }

  function clearRows(): void {
    keepRows([])
  }

  // The next page has nothing to do with them, nor has whoever signs in there.
  onScopeDispose(clearRows, true)

  /** The object keys of the uploaded images, for the record that takes them. */
  const keys = () => media.value.map((row) => row.key).filter(Boolean)

  /** Puts images that are stored already in the place of the list. */
  function prefill(images: readonly (PrefillImage & Fields)[]): void {
    keepRows(
      images.map((image) => ({
        ...image,
        id: nextId++,
        localPath: '',
        status: UPLOAD_STATUS_DONE,
      })),
    )
  }

  return {
    media,
    picking,
    uploading,
    failed,
    canAdd,
    pickImages,
    retryRow,
    removeRow,
    clearRows,
    keys,
    prefill,
  }
}

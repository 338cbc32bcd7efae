import { translate } from '@/locale/locale'
import { pickImages, type MediaSource } from '@/platform/device/pickers'
import { commonPicture } from '@/platform/device/pictures'
import { showToast } from '@/platform/device/toast'

export interface ChooseImageOptions {
  /** How many images the user may pick. */
  count: number
  /** Both when absent. */
  sourceType?: readonly MediaSource[]
  /** Leaves out what `openablePicture` refuses. */
  drawable?: boolean
}

export interface ChosenImages {
  /** Local paths. */
  paths: string[]
  /** The size of each path's file in bytes, 0 when nobody knows it. */
  sizes: number[]
}

/** A picked picture as everybody can open it; "" for what is damaged or no picture, and the user is told. */
export async function openablePicture(path: string): Promise<string> {
  const picture = await commonPicture(path)
  if (!picture) showToast(translate('common.errImageUnreadable'))
  return picture
}

/** Lets the user pick images; none when that is cancelled or fails. Call it within a tap. */
export async function chooseImages({
  count,
  sourceType,
  drawable,
}: ChooseImageOptions): Promise<ChosenImages> {
  const { files, error } = await pickImages({ count: Math.max(1, count), sources: sourceType })
  // Some browsers let people pick a PDF where pictures are asked for.
  if (error) showToast(translate('common.errImageUnreadable'))
  const chosen: ChosenImages = { paths: [], sizes: [] }
  // One after the other: a phone has no memory for several large photos.
  for (const { path, size } of files) {
    const picture = drawable ? await openablePicture(path) : path
    if (!picture) continue
    chosen.paths.push(picture)
    chosen.sizes.push(size)
  }
  return chosen
}

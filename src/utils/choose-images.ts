import { translate } from '@/locale/locale'
import { pickImages, type MediaSource } from '@/platform/device/pickers'
import { commonPicture } from '@/platform/device/pictures'
import { showToast } from '@/platform/device/toast'

export interface ChooseImageOptions {
  /** How many images the user may pick. */
  count: number
  /** Both when absent. */
  sourceType?: readonly MediaSource[]
  /** Leaves out what is damaged or no picture, and says so. */
  drawable?: boolean
}

export interface ChosenImages {
  /** Local paths. */
  paths: string[]
  /** The size of each path's file in bytes, 0 when nobody knows it. */
  sizes: number[]
}

/** Lets the user pick images; none when that is cancelled or fails. Call it within a tap. */
export async function chooseImages({
  count,
  sourceType,
  drawable,
}: ChooseImageOptions): Promise<ChosenImages> {
  const { files } = await pickImages({ count: Math.max(1, count), sources: sourceType })
  const chosen: ChosenImages = { paths: [], sizes: [] }
  // One after the other: a phone has no memory for several large photos.
  for (const { path, size } of files) {
    const picture = drawable ? await commonPicture(path) : path
    if (!picture) continue
    chosen.paths.push(picture)
    chosen.sizes.push(size)
  }
  if (chosen.paths.length < files.length) showToast(translate('common.errImageUnreadable'))
  return chosen
}

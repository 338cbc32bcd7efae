import { pickImages, type MediaSource } from '@/platform/device/pickers'

export interface ChooseImageOptions {
  /** How many images the user may pick. */
  count: number
  /** Both when absent. */
  sourceType?: readonly MediaSource[]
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
}: ChooseImageOptions): Promise<ChosenImages> {
  const { files } = await pickImages({ count: Math.max(1, count), sources: sourceType })
  return { paths: files.map(({ path }) => path), sizes: files.map(({ size }) => size) }
}

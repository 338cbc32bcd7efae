import { compressPicture, pictureSize } from '@/platform/device/pictures'

/** Gives a picture of which the longer side has at most so many pixels: itself when that is so, or cannot be told. */
export async function shrinkPicture(
  path: string,
  longestSide: number,
  quality: number,
): Promise<string> {
  const size = await pictureSize(path)
  if (!size) return path
  const scale = longestSide / Math.max(size.width, size.height)
  if (scale >= 1) return path
  const width = Math.round(size.width * scale)
  const height = Math.round(size.height * scale)
  return (await compressPicture({ path, quality, width, height })) || path
}

/** Makes a photo no larger than a screen shows it. Papers go as they are, so that each word can be read. */
export const shrinkPhoto = (path: string) => shrinkPicture(path, 2048, 82)

export interface PictureSize {
  width: number
  height: number
}

const PNG = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a])
const JPEG = 0xffd8

/** Segments between 0xffc0 and 0xffcf begin a frame and tell its size, but for these. */
const NO_FRAMES = [0xffc4, 0xffc8, 0xffcc]

/** The size of a PNG or JPEG picture in pixels; undefined when it is neither. */
export function pictureSize(picture: Buffer): PictureSize | undefined {
  if (picture.length < 24) return undefined
  if (picture.subarray(0, 8).equals(PNG))
    return { width: picture.readUInt32BE(16), height: picture.readUInt32BE(20) }
  if (picture.readUInt16BE(0) !== JPEG) return undefined
  for (let at = 2; at + 9 <= picture.length; at += 2 + picture.readUInt16BE(at + 2)) {
    const marker = picture.readUInt16BE(at)
    if (marker >= 0xffc0 && marker <= 0xffcf && !NO_FRAMES.includes(marker))
      return { height: picture.readUInt16BE(at + 5), width: picture.readUInt16BE(at + 7) }
  }
  return undefined
}

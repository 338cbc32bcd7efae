import { displayUrl } from '../files/display-url'
import { addMediaFile } from '../files/media-files'

export interface PixelSize {
  width: number
  height: number
}

export interface PictureCompression {
  /** Local path of the picture. */
  path: string
  /** 1 to 100. */
  quality: number
  /** Pixels of the result; the picture's own when absent. */
  width?: number
  height?: number
}

async function loadPicture(path: string): Promise<HTMLImageElement> {
  const image = new Image()
  image.src = displayUrl(path)
  await image.decode()
  return image
}

/** Width and height as the picture is seen, turned the way its camera says; undefined when it cannot be read. */
export async function pictureSize(path: string): Promise<PixelSize | undefined> {
  try {
    const { naturalWidth: width, naturalHeight: height } = await loadPicture(path)
    return { width, height }
  } catch {
    return undefined
  }
}

/** Makes a smaller JPEG of a picture and gives its local path, "" when that fails. */
export async function compressPicture({
  path,
  quality,
  ...size
}: PictureCompression): Promise<string> {
  try {
    const image = await loadPicture(path)
    const { width = image.naturalWidth, height = image.naturalHeight } = size
    const canvas = Object.assign(document.createElement('canvas'), { width, height })
    const context = canvas.getContext('2d')!
    // A JPEG has no transparent parts; they would turn black.
    context.fillStyle = '#fff'
    context.fillRect(0, 0, width, height)
    context.imageSmoothingQuality = 'high'
    context.drawImage(image, 0, 0, width, height)
    const made = await new Promise<Blob | null>((resolve) =>
      canvas.toBlob(resolve, 'image/jpeg', quality / 100),
    )
    const name = path
      .split('/')
      .at(-1)!
      .replace(/\.\w+$/, '')
    return made ? addMediaFile(made, `${name}.jpg`) : ''
  } catch {
    return ''
  }
}

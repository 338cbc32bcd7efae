import { displayUrl } from '../files/display-url'
import { addMediaFile } from '../files/media-files'
import { fileBlob, findFile } from '../files/table'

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

/** Whether one sees through a part of a picture, as with many logos. */
export async function isTransparent(path: string): Promise<boolean> {
  try {
    const image = await loadPicture(path)
    const side = 128
    const canvas = Object.assign(document.createElement('canvas'), { width: side, height: side })
    const context = canvas.getContext('2d')!
    context.drawImage(image, 0, 0, side, side)
    const { data } = context.getImageData(0, 0, side, side)
    return data.some((value, index) => index % 4 === 3 && value < 250)
  } catch {
    return false
  }
}

interface JpegOptions extends Partial<PixelSize> {
  /** Width to height of what is kept, as much of the middle as fits; all of it when absent. */
  ratio?: number
  /** 1 to 100. */
  quality?: number
  /** Without an extension. */
  name: string
}

/** Draws a picture, or what a video shows now, into a JPEG and gives its local path, "" when that fails. */
export async function drawJpeg(
  source: CanvasImageSource,
  from: PixelSize,
  { ratio = from.width / from.height, quality = 92, name, ...size }: JpegOptions,
): Promise<string> {
  const part = {
    width: Math.min(from.width, from.height * ratio),
    height: Math.min(from.height, from.width / ratio),
  }
  const { width = Math.round(part.width), height = Math.round(part.height) } = size
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const context = canvas.getContext('2d')!
  // A JPEG has no transparent parts; they would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, width, height)
  context.imageSmoothingQuality = 'high'
  const [x, y] = [(from.width - part.width) / 2, (from.height - part.height) / 2]
  context.drawImage(source, x, y, part.width, part.height, 0, 0, width, height)
  const made = await new Promise<Blob | null>((resolve) =>
    canvas.toBlob(resolve, 'image/jpeg', quality / 100),
  )
  return made ? addMediaFile(made, `${name}.jpg`) : ''
}

/** Makes a smaller JPEG of a picture and gives its local path, "" when that fails. */
export async function compressPicture({ path, ...options }: PictureCompression): Promise<string> {
  try {
    const image = await loadPicture(path)
    const name = path
      .split('/')
      .at(-1)!
      .replace(/\.\w+$/, '')
    const size = { width: image.naturalWidth, height: image.naturalHeight }
    return await drawJpeg(image, size, { ...options, name })
  } catch {
    return ''
  }
}

/** How the files begin that every device can open: a JPEG, a PNG and a WebP. */
const COMMON_PICTURE = /^(\xff\xd8\xff|\x89PNG|RIFF[^]{4}WEBP)/

/**
 * Gives a picture that others can open as well: itself where its bytes say so, whatever its name, or a JPEG of what only
 * some devices can draw, as HEIC; "" for what is no picture.
 */
export async function commonPicture(path: string): Promise<string> {
  const file = findFile(path)
  if (!file) return ''
  try {
    const content = fileBlob(file)
    const head = String.fromCharCode(...new Uint8Array(await content.slice(0, 12).arrayBuffer()))
    if (COMMON_PICTURE.test(head)) {
      // It fails for a part of a picture as well.
      ;(await createImageBitmap(content)).close()
      return path
    }
    const isVector = content.type === 'image/svg+xml'
    return isVector ? '' : await compressPicture({ path, quality: 92 })
  } catch {
    return ''
  }
}

import { displayUrl } from '../files/display-url'
import type { PixelSize } from './pictures'

const LIMIT_MS = 10_000

/** Width and height of a video, by address or local path; undefined when they cannot be read in time. */
export function videoSize(url: string): Promise<PixelSize | undefined> {
  const video = document.createElement('video')
  return new Promise<PixelSize | undefined>((resolve) => {
    video.onloadedmetadata = () => {
      const { videoWidth: width, videoHeight: height } = video
      resolve(width && height ? { width, height } : undefined)
    }
    video.onerror = () => resolve(undefined)
    setTimeout(() => resolve(undefined), LIMIT_MS)
    video.preload = 'metadata'
    video.muted = true
    video.src = displayUrl(url)
  }).finally(() => {
    // Ends the loading.
    video.removeAttribute('src')
    video.load()
  })
}

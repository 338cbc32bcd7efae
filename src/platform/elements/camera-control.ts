import { drawJpeg } from '../device/pictures'
import { findInPage } from '../pages/page-stack'

/** Takes a photo of what the camera element with this id shows, and gives its local path; "" when there is no picture. */
export async function takePhoto(id: string): Promise<string> {
  const video = findInPage(id)
  if (!(video instanceof HTMLVideoElement) || !video.videoWidth) return ''
  const size = { width: video.videoWidth, height: video.videoHeight }
  return drawJpeg(video, size, { ratio: video.clientWidth / video.clientHeight, name: 'photo' })
}

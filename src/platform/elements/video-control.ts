import { findInPage } from '../pages/page-stack'

function findVideo(id: string) {
  const element = findInPage(id)
  return element instanceof HTMLVideoElement ? element : undefined
}

/** Plays the video with this id; false when there is none or the browser refuses. */
export async function playVideo(id: string): Promise<boolean> {
  try {
    const video = findVideo(id)
    await video?.play()
    return !!video
  } catch {
    return false
  }
}

/** Pauses the video with this id, if there is one. */
export function pauseVideo(id: string): void {
  findVideo(id)?.pause()
}

import { videoSize } from '@/platform/device/videos'
import { clamp } from '@/utils/clamp'

export const VIDEO_WIDTH_PX = 240
const LOWEST_PX = 96
const HIGHEST_PX = 320
const VIDEO_DEFAULT_ASPECT = 16 / 9

/** Width by height of each video that was looked at, by its address. */
const videoAspectCache = new Map<string, Promise<number>>()

async function readAspect(url: string): Promise<number> {
  const size = await videoSize(url)
  return size ? size.width / size.height : VIDEO_DEFAULT_ASPECT
}

/** How high a video stands in the chat, in px, before its own shape is known. */
export const DEFAULT_HEIGHT_PX = Math.round(VIDEO_WIDTH_PX / VIDEO_DEFAULT_ASPECT)

/** How high a video stands in the chat, in px. It is asked for its shape once. */
export async function videoHeight(url: string): Promise<number> {
  if (!videoAspectCache.has(url)) videoAspectCache.set(url, readAspect(url))
  const height = VIDEO_WIDTH_PX / (await videoAspectCache.get(url)!)
  return Math.round(clamp(height, LOWEST_PX, HIGHEST_PX))
}

/** Width of a small picture with the gap behind it; a window is 750 rpx wide. */
const THUMB_RPX = 124

/** How far the strip of small pictures is scrolled, in px, when the current one lies in the middle of the window. */
export function thumbOffset(current: number, windowWidth: number): number {
  const thumb = (THUMB_RPX * windowWidth) / 750
  return Math.max(0, current * thumb - (windowWidth - thumb) / 2)
}

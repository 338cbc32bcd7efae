import { whenQuiet } from './idle'

/** Lengths in px of the window; an inset that the browser does not report is 0. */
export interface WindowInfo {
  readonly windowWidth: number
  readonly windowHeight: number
  readonly statusBarHeight: number
  readonly safeAreaTop: number
  readonly safeAreaBottom: number
  readonly pixelRatio: number
}

const RPX_PER_WINDOW = 750
/** On a phone that lies on its side, lengths in rpx grow no further; the stylesheet's `--rpx` has the same limit. */
const WIDEST_PX = 480

/** Only styles know the insets, so an element that is as large as they are tells them. */
function readInsets() {
  const probe = document.createElement('div')
  probe.style.cssText =
    'position:fixed;visibility:hidden;padding:env(safe-area-inset-top,0px) 0 env(safe-area-inset-bottom,0px)'
  document.body.append(probe)
  const { paddingTop, paddingBottom } = getComputedStyle(probe)
  probe.remove()
  return { top: parseFloat(paddingTop) || 0, bottom: parseFloat(paddingBottom) || 0 }
}

function readWindow(): WindowInfo {
  const { top, bottom } = readInsets()
  const { clientWidth, clientHeight } = document.documentElement
  return {
    windowWidth: clientWidth,
    windowHeight: clientHeight,
    // What a browser keeps free at the top is the status bar.
    statusBarHeight: top,
    safeAreaTop: top,
    safeAreaBottom: bottom,
    pixelRatio: window.devicePixelRatio || 1,
  }
}

let known: WindowInfo | undefined

/** The window's size and insets now; read once a resize, since each reading lays out the whole page. */
export const windowInfo = (): WindowInfo => (known ??= readWindow())

/** Reads it anew before it is asked for, so that no page opens later for it. */
function readAhead() {
  known = undefined
  void whenQuiet().then(windowInfo)
}

readAhead()
window.addEventListener('resize', readAhead, { capture: true })

/** Px of a length in rpx; a window is 750 rpx wide. */
export function rpxToPx(rpx: number): number {
  return (rpx * Math.min(windowInfo().windowWidth, WIDEST_PX)) / RPX_PER_WINDOW
}

/** Runs the callback after each change of the window's size, until the returned function is called. */
export function onWindowResize(callback: (info: WindowInfo) => void): () => void {
  const report = () => callback(windowInfo())
  window.addEventListener('resize', report)
  return () => window.removeEventListener('resize', report)
}

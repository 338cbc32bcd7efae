import { hostWindow } from './host'

const PHONE_MAX_PX = 480
const TABLET_MIN_PX = 600

const wide = window.matchMedia(`(min-width: ${PHONE_MAX_PX + 1}px)`)

/** Also on its side, when its window is wide: a frame would leave it little room, and the app cannot move into one. */
function isPhone() {
  const { width, height } = window.screen
  return window.matchMedia('(pointer: coarse)').matches && Math.min(width, height) < TABLET_MIN_PX
}

/**
 * Shows the app as a phone-size window where the browser's window is wider than a phone. The app runs in a frame of
 * its own there, so that everything it measures and fixes to the window stays right. False when the app is to start
 * in this window.
 */
export function showInPhoneFrame(): boolean {
  if (hostWindow !== window || isPhone()) return false
  if (!wide.matches) {
    // The app cannot move into a frame while it runs; one that is in a frame stays there, however narrow the window gets.
    wide.addEventListener('change', () => window.location.reload())
    return false
  }

  window.velmorHost = true
  const frame = document.createElement('iframe')
  frame.src = window.location.pathname + window.location.search
  frame.title = document.title
  frame.className = 'phone-frame'
  frame.allow =
    'camera; microphone; clipboard-read; clipboard-write; autoplay; fullscreen; web-share; geolocation'
  frame.addEventListener('load', () => frame.contentWindow?.focus())
  document.body.replaceChildren(frame)
  return true
}

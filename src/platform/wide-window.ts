import { hostWindow } from './host'

const PHONE_MAX_PX = 480
const TABLET_MIN_PX = 600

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
  // The app cannot move into a frame or out of one while it runs, and what is typed would not outlive a new start: it
  // stays where it is, however wide or narrow the window gets.
  if (hostWindow !== window || isPhone() || window.innerWidth <= PHONE_MAX_PX) return false

  window.velmorHost = true
  const frame = document.createElement('iframe')
  frame.src = window.location.pathname + window.location.search
  frame.title = document.title
  frame.className = 'phone-frame'
  frame.allow =
    'camera; microphone; clipboard-read; clipboard-write; autoplay; fullscreen; web-share; geolocation'
  frame.addEventListener('load', () => frame.contentWindow?.focus())
  // A click beside the frame would take the keyboard from the app.
  window.addEventListener('mousedown', (event) => event.preventDefault())
  document.body.replaceChildren(frame)
  return true
}

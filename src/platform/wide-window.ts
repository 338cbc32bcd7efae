import { hostWindow } from './host'

const PHONE_MAX_PX = 480
const TABLET_MIN_PX = 600

const wide = window.matchMedia(`(min-width: ${PHONE_MAX_PX + 1}px)`)

function isPhone() {
  const { width, height } = window.screen
  return window.matchMedia('(pointer: coarse)').matches && Math.min(width, height) < TABLET_MIN_PX
}

/** A phone on its side gets the width of a phone too, enlarged, since every screen is laid out for one. */
function keepPhoneWidth() {
  const viewport = document.querySelector<HTMLMetaElement>('meta[name="viewport"]')!
  const upright = viewport.content
  const sideways = upright.replace('device-width', String(PHONE_MAX_PX))
  const turned = window.matchMedia('(orientation: landscape)')
  const apply = () => (viewport.content = turned.matches ? sideways : upright)
  turned.addEventListener('change', apply)
  apply()
}

/**
 * Shows the app as a phone-size window where the browser's window is wider than a phone. The app runs in a frame of
 * its own there, so that everything it measures and fixes to the window stays right. False when the app is to start
 * in this window.
 */
export function showInPhoneFrame(): boolean {
  if (hostWindow !== window) return false
  if (isPhone()) {
    keepPhoneWidth()
    return false
  }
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

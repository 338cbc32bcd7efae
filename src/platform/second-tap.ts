/** So quickly and so close to the first one comes the second tap of a hurried or trembling finger. */
const WITHIN_MS = 400
const WITHIN_PX = 24

let last = { at: -Infinity, x: 0, y: 0 }
let isSecond = false

globalThis.window?.addEventListener(
  'click',
  ({ timeStamp: at, clientX: x, clientY: y, detail }) => {
    // The keyboard's clicks have no place.
    const isTap = detail > 0
    isSecond = isTap && at - last.at < WITHIN_MS && Math.hypot(x - last.x, y - last.y) < WITHIN_PX
    if (isTap) last = { at, x, y }
  },
  true,
)

/**
 * Whether the click that is being dealt with is the second of two quick taps at one place. What has come under the finger
 * since the first one was not read yet: for buttons that do what cannot be undone.
 */
export const isSecondTap = () => isSecond

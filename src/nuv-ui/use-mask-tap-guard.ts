/** Tells the taps on a mask that began there from those that the finger brought along. */
export function useMaskTapGuard() {
  let armed = false
  return {
    onMaskTouchStart() {
      armed = true
    },
    /** Whether this tap counts; the next one needs a touch of its own. */
    maskTapAllowed() {
      const allowed = armed
      armed = false
      return allowed
    },
  }
}

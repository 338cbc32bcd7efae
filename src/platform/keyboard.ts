/** What lies over the page and is lower is a bar of the browser. */
const MIN_KEYBOARD_PX = 100

const isField = (element: Element | null): element is HTMLElement =>
  !!element?.matches('input, textarea, [contenteditable]')

/** A text field has the focus. */
export const isWriting = () => isField(document.activeElement)

/** How much of the window the soft keyboard covers, in px: 0 while it is down, and always on a desktop. */
export function keyboardHeight(): number {
  const view = window.visualViewport
  if (!view || !isField(document.activeElement)) return 0
  // A pinch makes the visible part smaller too.
  const covered = document.documentElement.clientHeight - view.height * view.scale
  return covered > MIN_KEYBOARD_PX ? Math.round(covered) : 0
}

/** Reports each new height of the soft keyboard, until the returned function is called. */
export function onKeyboardHeight(callback: (height: number) => void): () => void {
  let last = keyboardHeight()
  const report = () => {
    const height = keyboardHeight()
    if (height === last) return
    last = height
    callback(height)
  }
  window.visualViewport?.addEventListener('resize', report)
  return () => window.visualViewport?.removeEventListener('resize', report)
}

/** Puts the soft keyboard away. */
export function hideKeyboard(): void {
  if (isField(document.activeElement)) document.activeElement.blur()
}

/** Scrolls the field that has the focus to where it can be seen, if it is not there. */
export function bringFieldIntoSight(): void {
  if (isField(document.activeElement)) document.activeElement.scrollIntoView({ block: 'nearest' })
}

/**
 * Keeps the browser from pushing the page up to bring the focused field above the keyboard, for a field whose page
 * makes room itself, until the returned function is called.
 */
export function holdPageStill(): () => void {
  const view = window.visualViewport
  const pushBack = () => {
    // Someone who has zoomed in moves the page himself.
    if (!view || view.offsetTop === 0 || view.scale > 1) return
    window.scrollTo(0, 0)
    document.documentElement.scrollIntoView()
  }
  view?.addEventListener('scroll', pushBack)
  view?.addEventListener('resize', pushBack)
  return () => {
    view?.removeEventListener('scroll', pushBack)
    view?.removeEventListener('resize', pushBack)
  }
}

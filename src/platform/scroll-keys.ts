const SCROLL_KEYS = ['ArrowDown', 'ArrowUp', 'PageDown', 'PageUp', 'Home', 'End', ' ']

function scrollAreaOf(element: Element | null): HTMLElement | null {
  for (let area = element; area instanceof HTMLElement; area = area.parentElement) {
    const scrolls = /auto|scroll/.test(getComputedStyle(area).overflowY)
    if (scrolls && area.scrollHeight > area.clientHeight) return area
  }
  return null
}

/**
 * Lets the scroll keys move what stands in the middle of the window: the window itself never scrolls, and the browser
 * looks no further while nothing has the focus.
 */
export function startScrollKeys() {
  window.addEventListener('keydown', ({ key }) => {
    if (document.activeElement !== document.body || !SCROLL_KEYS.includes(key)) return
    const area = scrollAreaOf(document.elementFromPoint(innerWidth / 2, innerHeight / 2))
    if (!area) return
    area.tabIndex = -1
    area.style.outline = 'none'
    area.focus({ preventScroll: true })
  })
}

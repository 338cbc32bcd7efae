import { hostWindow } from './host'

const SCROLL_KEYS = ['ArrowDown', 'ArrowUp', 'PageDown', 'PageUp', 'Home', 'End', ' ']

function scrollAreaOf(element: Element | null): HTMLElement | null {
  for (let area = element; area instanceof HTMLElement; area = area.parentElement) {
    const scrolls = /auto|scroll/.test(getComputedStyle(area).overflowY)
    if (scrolls && area.scrollHeight > area.clientHeight) return area
  }
  return null
}

const areaInSight = () => scrollAreaOf(document.elementFromPoint(innerWidth / 2, innerHeight / 2))

/**
 * Lets the scroll keys move what stands in the middle of the window: the window itself never scrolls, and the browser
 * looks no further while nothing has the focus, or only the page as such. The wheel does so beside a phone's frame.
 */
export function startScrollKeys() {
  window.addEventListener('keydown', ({ key }) => {
    const isFree = document.activeElement?.matches('body, .page__scroller')
    if (!isFree || !SCROLL_KEYS.includes(key)) return
    const area = areaInSight()
    if (!area) return
    area.tabIndex = -1
    area.style.outline = 'none'
    area.focus({ preventScroll: true })
  })
  if (hostWindow !== window)
    hostWindow.onwheel = ({ deltaY }: WheelEvent) => areaInSight()?.scrollBy(0, deltaY)
}

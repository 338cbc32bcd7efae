import { canScroll } from './elements/finger'
import './touch.css'

/** A mouse that has gone further has dragged something: the click at the end is no tap. */
const TAP_PX = 10

/** What a mouse is needed for as it is: text to select, a value to slide, a seek bar. */
const OWN_MOUSE = 'input, textarea, select, video[controls], [contenteditable]'

interface Press {
  readonly target: Element
  readonly from: PointerEvent
  last: PointerEvent
  dragged: boolean
  /** The control has taken the touch for itself. */
  handled: boolean
}

let press: Press | undefined

/** Tells the pressed element of the mouse as of a finger; false when it cancels what the browser would do. */
function send(type: string, { target }: Press, pointer: PointerEvent): boolean {
  const { clientX, clientY, pageX, pageY, screenX, screenY } = pointer
  const point = { identifier: 0, target, clientX, clientY, pageX, pageY, screenX, screenY }
  const touches = type === 'touchstart' || type === 'touchmove' ? [point] : []
  const event = new UIEvent(type, { bubbles: true, cancelable: true, composed: true, view: window })
  return target.dispatchEvent(
    Object.assign(event, { touches, targetTouches: touches, changedTouches: [point] }),
  )
}

/** A finger's move that no control takes scrolls; the mouse does so where it cannot select text instead. */
function scrollBy({ target }: Press, dx: number, dy: number) {
  const [axis, way] = Math.abs(dx) > Math.abs(dy) ? (['x', dx] as const) : (['y', dy] as const)
  for (let part: Element | null = target; part; part = part.parentElement) {
    if (!canScroll(part, axis, way > 0 ? 1 : -1)) continue
    // Safari knows it by this name alone, the others by both.
    if (getComputedStyle(part).webkitUserSelect === 'none') part.scrollBy(-dx, -dy)
    return
  }
}

function onDown(pointer: PointerEvent) {
  if (pointer.pointerType !== 'mouse' || pointer.button !== 0) return
  const target = pointer.target as Element
  if (target.closest(OWN_MOUSE)) return
  press = { target, from: pointer, last: pointer, dragged: false, handled: false }
  press.handled = !send('touchstart', press, pointer)
  window.addEventListener('pointermove', onMove)
}

function onMove(pointer: PointerEvent) {
  if (!press) return
  // The button was let go where nobody told us.
  if (!pointer.buttons) return onUp(pointer)
  const { from, last } = press
  press.last = pointer
  press.dragged ||=
    Math.hypot(pointer.clientX - from.clientX, pointer.clientY - from.clientY) > TAP_PX
  if (send('touchmove', press, pointer))
    scrollBy(press, pointer.clientX - last.clientX, pointer.clientY - last.clientY)
  else document.documentElement.classList.add('mouse-drags')
}

function onUp(pointer: PointerEvent) {
  if (!press) return
  const ended = press
  press = undefined
  window.removeEventListener('pointermove', onMove)
  document.documentElement.classList.remove('mouse-drags')
  const handled = !send(
    pointer.type === 'pointercancel' ? 'touchcancel' : 'touchend',
    ended,
    pointer,
  )
  if (!ended.dragged && !ended.handled && !handled) return
  // The click comes right after, or not at all.
  window.addEventListener('click', swallow, { capture: true })
  setTimeout(() => window.removeEventListener('click', swallow, { capture: true }))
}

function swallow(event: Event) {
  event.preventDefault()
  event.stopImmediatePropagation()
}

/**
 * Lets a mouse produce touch events, so that controls listen to nothing else. Call it once, at the start; a finger
 * never passes through here.
 *
 * An element that answers a long press itself carries the attribute `data-long-press`.
 */
export function startTouch(): void {
  window.addEventListener('pointerdown', onDown, { capture: true, passive: true })
  window.addEventListener('pointerup', onUp)
  window.addEventListener('pointercancel', onUp)
  window.addEventListener('mousedown', (event) => press?.handled && event.preventDefault())
  window.addEventListener('dragstart', (event) => press && event.preventDefault())
  window.addEventListener('contextmenu', (event) => {
    const byFinger = (event as PointerEvent).pointerType !== 'mouse'
    if (byFinger && (event.target as Element).closest('[data-long-press]')) event.preventDefault()
  })
}

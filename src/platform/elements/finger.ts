export type Axis = 'x' | 'y'
/** Where a finger goes: 1 is right or down. */
export type Direction = 1 | -1

export interface FingerHandlers {
  readonly axis: Axis
  /** Whether the element can follow a finger that goes this way now. */
  canFollow: (direction: Direction) => boolean
  /** Given the px that the finger has gone until it was taken for a drag. */
  start?: (way: number) => void
  /** Px from where the element began to follow. */
  move: (distance: number) => void
  /** Px a ms at the end; 0 for a finger that rested first. */
  end: (velocity: number) => void
}

/** A finger's way before it is taken for a drag; a control inside that decides earlier comes first. */
const CLAIM_PX = 8
const SPEED_WINDOW_MS = 100
/** The row of buttons and the seek bar at the foot of a video that shows its controls. */
const PLAYER_BAR_PX = 80

/** Whether the element itself scrolls when a finger goes this way. */
export function canScroll(element: Element, axis: Axis, direction: Direction): boolean {
  const [offset, view, content] =
    axis === 'x'
      ? [element.scrollLeft, element.clientWidth, element.scrollWidth]
      : [element.scrollTop, element.clientHeight, element.scrollHeight]
  const room = direction > 0 ? offset : content - view - offset
  if (room < 1) return false
  const style = getComputedStyle(element)
  return /auto|scroll/.test(axis === 'x' ? style.overflowX : style.overflowY)
}

function scrollsWithin(root: Element, target: EventTarget | null, axis: Axis, way: Direction) {
  for (let part = target as Element | null; part && part !== root; part = part.parentElement)
    if (canScroll(part, axis, way)) return true
  return false
}

function isOnPlayerBar(target: EventTarget | null, { clientY }: Touch) {
  if (!(target instanceof HTMLVideoElement) || !target.controls) return false
  return target.getBoundingClientRect().bottom - clientY < PLAYER_BAR_PX
}

/** Runs for the rest of the run whenever a finger comes down, given what lies under it. */
export function onAnyTouch(listener: (target: Node) => void): void {
  const tell = ({ target }: TouchEvent) => listener(target as Node)
  globalThis.window?.addEventListener('touchstart', tell, { passive: true })
}

/**
 * Lets an element follow a finger along one axis. Of several that lie in each other the innermost that can move takes
 * the finger, be it one of these, a native scroll area or a control that cancels the moves; the others leave it alone
 * until it is lifted. Returns a function that ends it.
 */
export function followFinger(
  element: HTMLElement,
  { axis, canFollow, start, move, end }: FingerHandlers,
): () => void {
  let from: Touch | undefined
  let began = { at: 0, time: 0 }
  let following = false
  /** Two points of the way: the speed at the end is taken between them. */
  let earlier = { at: 0, time: 0 }
  let latest = earlier

  const along = (touch: Touch) => (axis === 'x' ? touch.clientX : touch.clientY)
  const across = (touch: Touch) => (axis === 'x' ? touch.clientY : touch.clientX)

  function wants(event: TouchEvent, way: number, aside: number) {
    const direction = way > 0 ? 1 : -1
    return (
      Math.abs(way) > Math.abs(aside) &&
      canFollow(direction) &&
      !scrollsWithin(element, event.target, axis, direction)
    )
  }

  function onStart(event: TouchEvent) {
    const touch = event.touches[0]!
    from = event.touches.length === 1 && !isOnPlayerBar(event.target, touch) ? touch : undefined
    began = { at: along(touch), time: event.timeStamp }
  }

  function onMove(event: TouchEvent) {
    const touch = event.touches[0]
    if (!from || !touch) return
    if (!following) {
      // The browser, or something inside, has it.
      if (!event.cancelable || event.defaultPrevented || event.touches.length > 1) {
        from = undefined
        return
      }
      const way = along(touch) - along(from)
      const aside = across(touch) - across(from)
      const decided = Math.max(Math.abs(way), Math.abs(aside)) >= CLAIM_PX
      if (!wants(event, way, aside)) {
        if (decided) from = undefined
        return
      }
      // A first move that is let through is the browser's for good.
      event.preventDefault()
      if (!decided) return
      following = true
      from = touch
      earlier = latest = { at: along(touch), time: event.timeStamp }
      start?.(way)
      return
    }
    event.preventDefault()
    if (event.timeStamp - earlier.time > SPEED_WINDOW_MS) earlier = latest
    latest = { at: along(touch), time: event.timeStamp }
    move(latest.at - along(from))
  }

  function onEnd(event: TouchEvent) {
    from = undefined
    if (!following) return
    following = false
    const rested = event.timeStamp - latest.time > SPEED_WINDOW_MS
    // A busy phone may tell of a quick finger only once.
    const since = latest === earlier ? began : earlier
    const time = latest.time - since.time
    end(rested || !time ? 0 : (latest.at - since.at) / time)
  }

  element.addEventListener('touchstart', onStart, { passive: true })
  element.addEventListener('touchmove', onMove, { passive: false })
  element.addEventListener('touchend', onEnd)
  element.addEventListener('touchcancel', onEnd)
  return () => {
    element.removeEventListener('touchstart', onStart)
    element.removeEventListener('touchmove', onMove)
    element.removeEventListener('touchend', onEnd)
    element.removeEventListener('touchcancel', onEnd)
  }
}

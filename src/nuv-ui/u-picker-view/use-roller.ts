import { nextTick, onBeforeUnmount, onMounted, watch } from 'vue'
import { followFinger } from '@/platform/elements/finger'
import { clamp } from '@/utils/clamp'
import { nearestEnabledIndex, type PickerGroup } from './picker-model'

const TURN_MS = 200
/** A flung roller runs on as far as at its speed in this time … */
const SWING_MS = 250
/** … and slows down from that very speed: `--ease-out` starts at four times its mean speed. */
const EASE_OUT_START = 4
/** Nobody means to fling it at less, in px a ms. */
const SLOW = 0.1
/** When `--ease-out` has brought the row into the band; the rest is the last few px. */
const ARRIVED = 0.6
/** Past its ends the roller follows the finger only in part. */
const PULL_BEYOND = 0.3

interface RollerOptions {
  /** What the finger touches. */
  roller: () => HTMLElement
  /** What moves in it. */
  list: () => HTMLElement
  itemHeight: () => number
  group: () => PickerGroup
  /** The row that belongs into the band. */
  selected: () => number
  /** The finger has let go, and the roller runs on to this row. */
  released: (row: number) => void
  /** The row has come into the band. */
  rested: (row: number) => void
}

/**
 * Turns a roller by finger, mouse, wheel and keys; it always comes to rest on a row that can be picked. Who has hold of
 * it is left alone: a new selection comes in only when it rests.
 */
export function useRoller(options: RollerOptions) {
  const { roller, list, itemHeight, group, selected, released, rested } = options

  /** Somebody has taken hold of it, and it has not come to rest since. */
  let turning = false
  let timer: ReturnType<typeof setTimeout> | undefined
  /** The row that it rests on or runs to. */
  let target = 0
  /** What a wheel has turned beyond the last row. */
  let wheeled = 0

  const calm = matchMedia('(prefers-reduced-motion: reduce)')

  function move(distance: string, ms = 0) {
    const { style } = list()
    style.transition = ms ? `transform ${ms}ms var(--ease-out)` : 'none'
    style.transform = `translateY(calc(-1 * ${distance}))`
  }

  const moveToRow = (row: number, ms?: number) => move(`${row} * var(--item)`, ms)

  /** Px that the list is moved up just now. */
  const offset = () => -new DOMMatrix(getComputedStyle(list()).transform).m42

  function place() {
    if (turning || target === selected()) return
    target = selected()
    moveToRow(target)
  }

  function rest() {
    turning = false
    wheeled = 0
    rested(target)
    // The row may be gone since it was flung there, as the 31st is when the month has become February.
    void nextTick(place)
  }

  /** Turns the roller until a row, or the nearest that can be picked, is in the band. */
  function turnTo(row: number, ms = TURN_MS) {
    turning = true
    target = nearestEnabledIndex(group(), row)
    moveToRow(target, calm.matches ? 0 : ms)
    clearTimeout(timer)
    timer = setTimeout(rest, calm.matches ? 0 : ms * ARRIVED)
  }

  /** Turns it by one row, past those that cannot be picked. */
  function step(way: 1 | -1) {
    let row = target + way
    while (group()[row]?.disabled) row += way
    if (group()[row]) turnTo(row)
  }

  // ---------------------------------------------------------------- by finger

  let dragged = false
  let draggedFrom = 0
  let stoppedByTouch = false

  function hold() {
    stoppedByTouch = turning
    dragged = false
    turning = true
    clearTimeout(timer)
    move(`${offset()}px`)
  }

  function drag(way: number) {
    const px = draggedFrom - way
    const inside = clamp(px, 0, (group().length - 1) * itemHeight())
    move(`${inside + (px - inside) * PULL_BEYOND}px`)
  }

  function release(velocity: number) {
    const speed = Math.abs(velocity) < SLOW ? 0 : -velocity
    const from = offset()
    const row = nearestEnabledIndex(group(), Math.round((from + speed * SWING_MS) / itemHeight()))
    const way = row * itemHeight() - from
    const ms = way * speed > 0 ? (EASE_OUT_START * way) / speed : TURN_MS
    turnTo(row, clamp(ms, TURN_MS, EASE_OUT_START * SWING_MS))
    released(row)
  }

  /** The finger is lifted; where it has dragged the roller, the follower tells its speed. */
  function letGo() {
    if (!dragged) release(0)
  }

  /** A tap on a roller that turns only stops it. */
  function onTap(row: number) {
    if (!stoppedByTouch) turnTo(row)
  }

  // ---------------------------------------------------------------- by wheel and keys

  function onWheel({ deltaY, deltaMode }: WheelEvent) {
    // One notch of a mouse wheel is longer than a row; a touchpad tells of many short ways.
    wheeled += deltaMode ? deltaY : deltaY / itemHeight()
    if (Math.abs(wheeled) < 1) return
    step(wheeled > 0 ? 1 : -1)
    wheeled = 0
  }

  const keys: Record<string, () => void> = {
    ArrowUp: () => step(-1),
    ArrowDown: () => step(1),
    Home: () => turnTo(0),
    End: () => turnTo(group().length - 1),
  }

  function onKey(event: KeyboardEvent) {
    if (!keys[event.key]) return
    event.preventDefault()
    keys[event.key]!()
  }

  let stopFollowing: (() => void) | undefined
  onMounted(() => {
    place()
    stopFollowing = followFinger(roller(), {
      axis: 'y',
      canFollow: () => true,
      start: () => {
        dragged = true
        draggedFrom = offset()
      },
      move: drag,
      end: release,
    })
  })
  watch([selected, group], place, { flush: 'post' })
  onBeforeUnmount(() => {
    clearTimeout(timer)
    stopFollowing?.()
  })

  return { hold, letGo, onTap, onWheel, onKey }
}

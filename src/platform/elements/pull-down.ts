import { nextTick, onBeforeUnmount, onMounted, watch } from 'vue'
import { followFinger } from './finger'

/** How far the rows stay down while they are loaded anew, and how far a pull must bring them for that. */
const HOLD_PX = 56
const TRIGGER_PX = 64
/** The rows follow the finger ever less: they come to half its way here. */
const HALF_WAY_PX = 300
/** Without a scroll event for so long the area rests. */
const REST_MS = 150

interface PullDownOptions {
  area: () => HTMLElement
  /** What moves inside the area: the rows, and the sign above them. */
  parts: () => readonly (HTMLElement | null)[]
  /** Undefined for an area that cannot be pulled. */
  refreshing: () => boolean | undefined
  onPull: () => void
}

/**
 * Pull to refresh: at its top the area's content follows the finger down; once pulled far enough it stays there until
 * the owner's flag has been on and goes off. Call `update` after each scroll event.
 */
export function usePullDown({ area, parts, refreshing, onPull }: PullDownOptions) {
  let shift = 0
  let stopFollowing: (() => void) | undefined
  let restTimer: ReturnType<typeof setTimeout> | undefined

  // Written past the template, so that a finger's move draws no row anew.
  function place(px: number, atOnce = false) {
    shift = px
    for (const part of parts()) {
      if (!part) continue
      part.style.setProperty('--pull', String(Math.min(1, px / TRIGGER_PX)))
      part.style.transition = atOnce ? 'none' : ''
      part.style.transform = px ? `translateY(${px}px)` : ''
    }
  }

  function close() {
    if (!shift) return
    const { scrollTop } = area()
    const scrolledOn = scrollTop >= shift
    // Who reads further down by now keeps the rows where they are.
    if (scrolledOn) area().scrollTop = scrollTop - shift
    place(0, scrolledOn)
  }

  async function release() {
    if (shift < TRIGGER_PX) return place(0)
    onPull()
    place(HOLD_PX)
    await nextTick()
    if (!refreshing()) close()
  }

  function stop() {
    stopFollowing?.()
    stopFollowing = undefined
  }

  /**
   * Listens for moves only at the top, since the browser has to ask such a listener before it scrolls. It goes once the
   * area rests, because the browser then goes through all rows.
   */
  function update() {
    clearTimeout(restTimer)
    const listens = refreshing() !== undefined && area().scrollTop <= 0
    if (!listens && stopFollowing) restTimer = setTimeout(stop, REST_MS)
    if (!listens || stopFollowing) return
    stopFollowing = followFinger(area(), {
      axis: 'y',
      canFollow: (direction) => direction > 0 && !refreshing() && area().scrollTop <= 0,
      move: (distance) => {
        const pull = Math.max(0, distance)
        place(pull / (1 + pull / HALF_WAY_PX), true)
      },
      end: release,
    })
  }

  function followFlag() {
    update()
    if (!refreshing()) close()
    else if (area().scrollTop <= 0) place(HOLD_PX)
  }

  onMounted(followFlag)
  watch(refreshing, followFlag, { flush: 'post' })
  onBeforeUnmount(() => {
    clearTimeout(restTimer)
    stop()
  })
  return { update }
}

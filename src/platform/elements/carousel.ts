import EmblaCarousel, { type EmblaCarouselType } from 'embla-carousel'
import { onBeforeUnmount, onMounted, shallowRef } from 'vue'
import type { PagerCause } from './element-events'
import { followFinger, type Direction } from './finger'
import { timedMotion } from './pager-motion'

export interface CarouselSettings {
  vertical?: boolean
  circular?: boolean
  swipeable: boolean
  duration: number
  visiblePages: number
}

interface CarouselEvents {
  chosen: (index: number, cause: PagerCause) => void
  settled: (index: number, cause: PagerCause) => void
}

/** A faster finger turns the page, however short its way. */
const FLICK_PX_PER_MS = 0.3
/** A finger that goes so much of a page turns it also at a calm pace. */
const TURN_SHARE = 0.2
const ROUNDING = 0.001

/**
 * Pages in a row, of which one is chosen. The library measures them, lays them in a ring and draws each step; time and
 * fingers are ours, so that a slide takes as long as asked for and a finger goes to the innermost of nested pagers.
 */
export function useCarousel(
  root: () => HTMLElement,
  track: () => HTMLElement,
  settings: Readonly<CarouselSettings>,
  start: number,
  { chosen, settled }: CarouselEvents,
) {
  const index = shallowRef(start)
  const pages = shallowRef<readonly Element[]>([])

  let embla: EmblaCarouselType
  let cause: PagerCause = ''
  let moving = false
  let held = false
  let length = 0
  let stopFollowing: (() => void) | undefined

  const calm = window.matchMedia('(prefers-reduced-motion: reduce)')
  const duration = () => (calm.matches ? 0 : settings.duration)
  const engine = () => embla.internalEngine()
  const isCircular = () => engine().options.loop
  const lastIndex = () =>
    Math.max(0, pages.value.length - (isCircular() ? 1 : settings.visiblePages))
  const clamp = (wanted: number) => Math.max(0, Math.min(wanted, lastIndex()))
  const readLength = () => root()[settings.vertical ? 'clientHeight' : 'clientWidth']

  const options = () =>
    ({
      axis: settings.vertical ? 'y' : 'x',
      loop: settings.circular,
      startIndex: index.value,
      align: firstPageAt(),
      containScroll: false,
      watchDrag: false,
      watchSlides: () => {
        followPages()
        return false
      },
      watchResize: () => {
        // The library may still look once after it was told to stop.
        if (stopFollowing && readLength() !== length) renew()
        return false
      },
    }) as const

  /** Px that the page before the chosen one shows of itself. */
  function firstPageAt() {
    const { scrollPaddingLeft, scrollPaddingTop } = getComputedStyle(track())
    const margin = parseFloat(settings.vertical ? scrollPaddingTop : scrollPaddingLeft) || 0
    return () => margin
  }

  function takeOver() {
    length = readLength()
    pages.value = [...track().children]
    engine().scrollBody = timedMotion(engine(), duration, () => held)
    engine().scrollBounds.toggleActive(false)
  }

  /** Measures everything anew; the chosen page is in sight at once. */
  function renew() {
    embla.reInit(options())
    takeOver()
    onSettled()
  }

  function onSelect() {
    moving = true
    index.value = embla.selectedScrollSnap()
    chosen(index.value, cause)
  }

  function onSettled() {
    if (!moving) return
    moving = false
    settled(index.value, cause)
    cause = ''
  }

  /** Slides to a page; in a ring it takes the shorter way unless one is given. */
  function slideTo(wanted: number, by: PagerCause, direction: Direction | 0 = 0) {
    cause = by
    moving = true
    engine().scrollTo.index(wanted, direction)
    const { target, offsetLocation } = engine()
    // Out of sight there is no way to go.
    if (target.get() === offsetLocation.get()) onSettled()
  }

  /** Pages that come or go leave the chosen one in sight, as long as there are so many. */
  function followPages() {
    const now = track().children
    if (now.length === pages.value.length && pages.value.every((page, i) => page === now[i])) return
    renew()
    if (now.length && index.value > lastIndex()) {
      index.value = lastIndex()
      renew()
      chosen(index.value, '')
    }
  }

  function choose(wanted: number) {
    followPages()
    // The page may still come.
    if (!pages.value.length) index.value = wanted
    else if (clamp(wanted) !== index.value) slideTo(clamp(wanted), '')
  }

  /** What the autoplay does; after the last page comes the first. */
  function next() {
    const count = pages.value.length
    if (count > 1) slideTo((index.value + 1) % count, 'autoplay', -1)
  }

  // ---------------------------------------------------------------- by finger

  let done = 0
  /** Px that the finger had gone before the pages followed it. */
  let ahead = 0

  function canFollow(direction: Direction) {
    if (!settings.swipeable || pages.value.length < 2) return false
    if (isCircular()) return true
    return direction > 0 ? index.value > 0 : index.value < lastIndex()
  }

  function hold(way: number) {
    held = true
    done = 0
    ahead = Math.abs(way)
    engine().target.set(engine().location)
  }

  function move(distance: number) {
    const { target, scrollSnaps, animation } = engine()
    target.add(distance - done)
    done = distance
    if (!isCircular()) {
      const [first, last] = [scrollSnaps[0]!, scrollSnaps[lastIndex()]!]
      target.set(Math.max(last, Math.min(first, target.get())))
    }
    animation.start()
  }

  function release(velocity: number) {
    held = false
    if (!pages.value.length) return
    const { scrollTarget, slideRects } = engine()
    const size = slideRects[0]![settings.vertical ? 'height' : 'width']
    const gone = scrollTarget.byIndex(index.value, 0).distance / size
    const flicked = Math.abs(velocity) >= FLICK_PX_PER_MS
    const pagesOn = !flicked
      ? Math.sign(gone) * Math.floor(Math.abs(gone) + ahead / size + 1 - TURN_SHARE + ROUNDING)
      : velocity < 0
        ? Math.floor(gone) + 1
        : Math.ceil(gone) - 1
    const wanted = index.value + pagesOn
    const count = pages.value.length
    slideTo(isCircular() ? (wanted + count) % count : clamp(wanted), 'touch')
  }

  onMounted(() => {
    embla = EmblaCarousel(root(), options())
    embla.on('select', onSelect).on('settle', onSettled)
    takeOver()
    if (pages.value.length) index.value = clamp(start)
    const axis = settings.vertical ? 'y' : 'x'
    stopFollowing = followFinger(root(), { axis, canFollow, start: hold, move, end: release })
  })
  onBeforeUnmount(() => {
    stopFollowing?.()
    stopFollowing = undefined
    embla.destroy()
  })

  return { index, pages, choose, next, renew }
}

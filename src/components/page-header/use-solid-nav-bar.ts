import { onBeforeUnmount, onMounted, ref } from 'vue'
import { nextElementId, queryRects } from '@/nuv-ui/element-rects'
import { onWindowResize, rpxToPx, windowInfo } from '@/platform/window-info'

/** Height of the header below the status bar. */
const HEADER_RPX = 112

/** The hero's text may still be loading when the page is there. */
const MEASURE_AGAIN_MS = 80
const MEASURE_TIMES = 25

function topInset() {
  const { safeAreaTop, statusBarHeight } = windowInfo()
  return Math.max(safeAreaTop, statusBarHeight)
}

/**
 * For a page whose header lies over a large picture: tells when so much has been scrolled away that the header must
 * turn solid.
 *
 * @param heroRpx height of the picture
 * @param subtractTopInset the picture begins below the status bar
 * @param heroTextCount texts on the picture, each with the id `heroTextId(index)`: the header turns solid as soon as
 *   the highest of them has slid under it
 */
export function useSolidNavBar(heroRpx: number, subtractTopInset = false, heroTextCount = 0) {
  const solid = ref(false)
  const textIds = Array.from({ length: heroTextCount }, () => nextElementId('nav-bar-text'))
  let scrollTop = 0
  let threshold = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  const update = () => (solid.value = scrollTop > threshold)

  function setThreshold(px: number) {
    threshold = Math.max(0, px)
    update()
  }

  function measureTexts(timesLeft = MEASURE_TIMES) {
    queryRects(textIds, (rects) => {
      const tops = rects.filter(({ height }) => height > 0).map(({ top }) => top)
      if (tops.length)
        setThreshold(Math.min(...tops) + scrollTop - topInset() - rpxToPx(HEADER_RPX))
      else if (timesLeft > 1) timer = setTimeout(measureTexts, MEASURE_AGAIN_MS, timesLeft - 1)
    })
  }

  function measure() {
    clearTimeout(timer)
    setThreshold(rpxToPx(heroRpx - HEADER_RPX) - (subtractTopInset ? topInset() : 0))
    if (heroTextCount) measureTexts()
  }

  let stopListening: (() => void) | undefined
  onMounted(() => {
    measure()
    stopListening = onWindowResize(measure)
  })
  onBeforeUnmount(() => {
    clearTimeout(timer)
    stopListening?.()
  })

  return {
    solid,
    /** For the "scroll" of the page's scroll area. */
    onScroll({ detail }: { detail: { scrollTop: number } }) {
      scrollTop = detail.scrollTop
      update()
    },
    heroTextId: (index: number) => textIds[index],
  }
}

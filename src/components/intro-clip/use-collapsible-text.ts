import { computed, onScopeDispose, ref, toValue, type MaybeRefOrGetter } from 'vue'
import { nextElementId, queryRectById } from '@/nuv-ui/element-rects'
import { sleep } from '@/utils/sleep'

/** The window must have been drawn at one height before it can glide to the next. */
const START_MS = 20
/** Somewhat longer than the way. */
const SETTLE_MS = 320

/**
 * Shows the beginning of a long text, and all of it on demand. The element around the text takes `windowStyle` and
 * hides what flows over, with a transition of its height; the one with the whole text takes `innerId`.
 *
 * @param clipHeight px of the beginning
 */
export function useCollapsibleText(clipHeight: MaybeRefOrGetter<number>) {
  const innerId = nextElementId('video-detail-intro')
  /** From the start of the way open to the end of the way back. */
  const open = ref(false)
  /** There is more than the beginning. */
  const expandable = ref(true)
  /** 0 is as high as the text. */
  const height = ref(toValue(clipHeight))
  const windowStyle = computed(() => (height.value > 0 ? `height:${height.value}px` : ''))

  let generation = 0

  /** The answer tells whether nothing else has begun since. */
  function current() {
    const own = generation
    return () => own === generation
  }

  /** Ends what is under way. */
  function begin() {
    generation++
    return current()
  }

  const measure = () =>
    new Promise<number>((resolve) => queryRectById(innerId, (rect) => resolve(rect.height)))

  function clip() {
    open.value = false
    height.value = toValue(clipHeight)
  }

  async function expand() {
    const goesOn = begin()
    open.value = true
    height.value = toValue(clipHeight)
    await sleep(START_MS)
    const full = await measure()
    if (!goesOn()) return
    height.value = full
    await sleep(SETTLE_MS)
    if (goesOn()) height.value = 0
  }

  async function collapse() {
    const goesOn = begin()
    const full = await measure()
    if (!goesOn()) return
    if (!full) return clip()
    height.value = full
    await sleep(START_MS)
    if (!goesOn()) return
    height.value = toValue(clipHeight)
    await sleep(SETTLE_MS)
    if (goesOn()) clip()
  }

  const toggle = () => void (open.value ? collapse() : expand())

  /** Finds out whether there is more than the beginning; out of sight nothing changes. */
  async function measureFit() {
    const goesOn = current()
    const full = await measure()
    if (!full || !goesOn()) return
    clip()
    expandable.value = full > toValue(clipHeight)
    if (!expandable.value) height.value = 0
  }

  /** For another text. */
  function reset() {
    begin()
    clip()
    expandable.value = true
  }

  onScopeDispose(begin)
  return { open, expandable, windowStyle, innerId, toggle, measureFit, reset }
}

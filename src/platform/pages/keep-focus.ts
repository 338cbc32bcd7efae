import { nextTick, onMounted, watch } from 'vue'

/** Nothing has the focus, or what has it can no longer be reached. */
const isFree = () => document.activeElement?.matches('body, [inert] *') ?? true

/**
 * Lets the focus go with the pages, so that no key acts on one that is covered, and a keyboard or a screen reader goes on
 * in the one in sight: at its start when it is new, where it was when it is seen again.
 */
export function keepFocus(isCovered: () => boolean, start: () => HTMLElement | null) {
  const page = () => start()?.parentElement
  const focus = (element: HTMLElement | null) => element?.focus({ preventScroll: true })
  let last: HTMLElement | null = null

  // A field that the page has put it into keeps it.
  onMounted(() => !isCovered() && isFree() && focus(start()))

  async function giveBack() {
    await nextTick()
    if (page()?.contains(document.activeElement)) return
    // In a text field it would bring up the phone's keyboard.
    if (!last?.matches('input, textarea')) focus(last)
    if (isFree()) focus(start())
  }

  watch(isCovered, (covered) => {
    if (!covered) return giveBack()
    last = page()?.querySelector<HTMLElement>(':focus') ?? null
    last?.blur()
  })
}

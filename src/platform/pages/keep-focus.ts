import { nextTick, onMounted, watch } from 'vue'
import { takeFreeFocus } from './free-focus'

/**
 * Lets the focus go with the pages, so that no key acts on one that is covered, and a keyboard or a screen reader goes on
 * in the one in sight: at its start when it is new, where it was when it is seen again.
 */
export function keepFocus(isCovered: () => boolean, start: () => HTMLElement | null) {
  let last: HTMLElement | null = null

  onMounted(async () => {
    // The browser lays out the page for it, which takes long: once all of the page is there, it does so once.
    await nextTick()
    // A field that the page has put it into keeps it.
    if (!isCovered()) takeFreeFocus(start())
  })

  async function giveBack() {
    await nextTick()
    takeFreeFocus(last)
    takeFreeFocus(start())
  }

  watch(isCovered, (covered) => {
    if (!covered) return giveBack()
    last = start()?.parentElement?.querySelector<HTMLElement>(':focus') ?? null
    last?.blur()
  })
}

import { nextTick, watch } from 'vue'

/**
 * Takes the focus from a page that another one covers, so that no key acts on it any more, and gives it back to what had
 * it, so that a keyboard goes on from there.
 */
export function keepFocus(isCovered: () => boolean, page: () => HTMLElement | null) {
  let last: HTMLElement | null = null

  async function giveBack() {
    await nextTick()
    // In a text field it would bring up the phone's keyboard.
    const isWanted = !page()?.contains(document.activeElement) && !last?.matches('input, textarea')
    if (isWanted) last?.focus({ preventScroll: true })
  }

  watch(isCovered, (covered) => {
    if (!covered) return giveBack()
    last = page()?.querySelector<HTMLElement>(':focus') ?? null
    last?.blur()
  })
}

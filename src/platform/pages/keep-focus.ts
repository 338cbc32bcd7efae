import { nextTick, watch } from 'vue'

/** Gives the focus back to what had it when another page came over this one, so that a keyboard goes on from there. */
export function keepFocus(isCovered: () => boolean, page: () => HTMLElement | null) {
  let last: Element | null = null

  async function giveBack() {
    await nextTick()
    // In a text field it would bring up the phone's keyboard.
    const isWanted = !page()?.contains(document.activeElement) && !last?.matches('input, textarea')
    if (isWanted && last instanceof HTMLElement) last.focus({ preventScroll: true })
  }

  watch(isCovered, (covered) => {
    if (!covered) return giveBack()
    const { activeElement } = document
    last = page()?.contains(activeElement) ? activeElement : null
  })
}

import { nextTick, watch } from 'vue'

/** Takes the focus into something that lies over the page while it is shown, and gives it back afterwards. */
export function useDialogFocus(show: () => boolean, element: () => HTMLElement | null | undefined) {
  let opener: HTMLElement | null | undefined

  function take() {
    opener = element()?.ownerDocument.activeElement as HTMLElement | null | undefined
    element()?.focus({ preventScroll: true })
  }

  function giveBack() {
    if (element()?.matches(':focus-within')) opener?.focus({ preventScroll: true })
  }

  watch(show, (shown) => (shown ? void nextTick(take) : giveBack()), { immediate: true })
}

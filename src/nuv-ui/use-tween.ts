import { nextTick, onScopeDispose, readonly, ref } from 'vue'

const DEFAULT_MS = 200

/**
 * Unfolds an element and folds it up again: bind its scale or opacity to `progress`, and `motion` to its transition.
 * The browser itself draws the way from one end to the other, so it stays smooth however busy the page is.
 *
 * `:style="{ opacity: progress, transition: motion }"`
 */
export function useTween(
  duration: () => number | undefined,
  element: () => HTMLElement | null | undefined,
) {
  const progress = ref(0)
  const motion = ref('none')
  const calm = matchMedia('(prefers-reduced-motion: reduce)')
  let timer: ReturnType<typeof setTimeout> | undefined

  /** Sends it on its way from wherever it is; `done` is not called when another call comes before the end. */
  async function play(target: number, done?: () => void) {
    const ms = calm.matches ? 0 : Number(duration()) > 0 ? duration()! : DEFAULT_MS
    motion.value = `${ms}ms ${target ? 'var(--ease-out)' : 'var(--ease-in)'}`
    await nextTick()
    // What has come into sight just now is laid out where it starts; it would appear at the end otherwise.
    void element()?.offsetHeight
    progress.value = target
    clearTimeout(timer)
    timer = setTimeout(() => done?.(), ms)
  }

  onScopeDispose(() => clearTimeout(timer))
  return { progress: readonly(progress), motion: readonly(motion), play }
}

import { ref, watch } from 'vue'
import { useTween } from '../use-tween'

/** Folded away, unfolding, open, folding up. */
export type DropItemPhase = 'gone' | 'open' | 'rest' | 'close'

/** Unfolds a panel and folds it up as its item opens and closes; each phase is reported when it begins. */
export function useDropItemPhases(
  isOpen: () => boolean,
  panel: () => HTMLElement | null,
  duration: () => number | undefined,
  report: Record<DropItemPhase, () => void>,
) {
  const phase = ref<DropItemPhase>('gone')
  /** The panel exists from its first opening on. */
  const rendered = ref(false)
  const { progress, motion, play } = useTween(duration, panel)

  function enter(next: DropItemPhase) {
    phase.value = next
    report[next]()
  }

  watch(isOpen, (open) => {
    rendered.value = true
    enter(open ? 'open' : 'close')
    void play(open ? 1 : 0, () => enter(open ? 'rest' : 'gone'))
  })

  return { phase, rendered, progress, motion }
}

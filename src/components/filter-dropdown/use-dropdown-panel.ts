import { computed, onBeforeUnmount, reactive, ref, watch } from 'vue'
import { useTween } from '@/nuv-ui/use-tween'
import { keyboardHeight } from '@/platform/keyboard'
import { rpxToPx, windowInfo } from '@/platform/window-info'
import { placePanel, type PanelNeeds } from './panel-place'

const GAP_RPX = 12
const UNFOLD_MS = 200

interface DropdownPanelParts {
  chip: () => HTMLElement
  panel: () => HTMLElement | null
  isOpen: () => boolean
  needs: () => Pick<PanelNeeds, 'rows' | 'searchable'>
}

/**
 * Unfolds a panel at a chip. While it is in sight it follows the chip, which the keyboard, a sheet or a turned phone
 * may move.
 */
export function useDropdownPanel({ chip, panel, isOpen, needs }: DropdownPanelParts) {
  const { progress, motion, play } = useTween(() => UNFOLD_MS, panel)
  /** From the start of the unfolding to the end of the folding. */
  const shown = ref(false)
  const place = reactive({ left: 0, width: 0, top: 0, height: 0, above: false })
  let frame = 0

  function follow() {
    const { left, width, top, bottom } = chip().getBoundingClientRect()
    const room = {
      gap: rpxToPx(GAP_RPX),
      bottom: windowInfo().windowHeight - keyboardHeight(),
    }
    Object.assign(place, { left, width }, placePanel({ top, bottom }, { ...needs(), ...room }))
    frame = requestAnimationFrame(follow)
  }

  const stopFollowing = () => cancelAnimationFrame(frame)

  function hide() {
    shown.value = false
    stopFollowing()
  }

  watch(isOpen, (open) => {
    if (!open) return void play(0, hide)
    shown.value = true
    stopFollowing()
    follow()
    void play(1)
  })
  onBeforeUnmount(stopFollowing)

  const panelStyle = computed(() => ({
    transform: `scaleY(${progress.value})`,
    opacity: progress.value,
    transition: motion.value,
  }))
  return { shown, place, panelStyle }
}

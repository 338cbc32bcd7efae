import { computed, ref, watch, type Ref } from 'vue'
import {
  onInputFocusKeyboard,
  onKeyboardHeightChange,
  useKeyboardHeight,
} from '@/composables/forms/use-keyboard-height'
import type { FieldFocusEvent } from '@/platform/elements/element-events'
import { windowInfo } from '@/platform/window-info'
import { PANEL_EMOJI, PANEL_EXTEND, PANEL_NONE, PANEL_PICK, type PanelKind } from './use-chat-input'

const EMOJI_PX = 277
const TOOLS_PX = 196
const PICK_PX = 460
/** The chat keeps so much of the window beside the cards to pick from. */
const CHAT_PART = 0.45

/** Gives the panel below the input the place of the keyboard, which it takes turns with. */
export function useChatPanelLayout(panelKind: Ref<PanelKind>) {
  const { keyboardVisible, lastKeyboardHeight } = useKeyboardHeight()
  const inputFocused = ref(false)

  const panelHeight = computed(() => {
    const { windowHeight, safeAreaBottom } = windowInfo()
    switch (panelKind.value) {
      case PANEL_EMOJI:
        return Math.max(EMOJI_PX, lastKeyboardHeight.value - safeAreaBottom)
      case PANEL_PICK:
        return Math.min(PICK_PX, Math.round(windowHeight * (1 - CHAT_PART)))
      case PANEL_EXTEND:
        return TOOLS_PX
      default:
        return 0
    }
  })

  /** How far the input stands above the edge of the screen; 0 without a panel. */
  const barLift = computed(() =>
    panelHeight.value > 0 ? panelHeight.value + windowInfo().safeAreaBottom : 0,
  )

  watch(keyboardVisible, (visible) => {
    if (visible) panelKind.value = PANEL_NONE
  })

  function onInputFocus(event: FieldFocusEvent): void {
    inputFocused.value = true
    panelKind.value = PANEL_NONE
    if (event.detail.height > 0) onInputFocusKeyboard(event)
  }

  return {
    barLift,
    inputFocused,
    onInputFocus,
    onInputBlur: () => void (inputFocused.value = false),
    onKeyboardHeightEvent: onKeyboardHeightChange,
  }
}

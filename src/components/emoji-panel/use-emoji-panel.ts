import { computed, ref, watch, type Ref } from 'vue'
import {
  onInputFocusKeyboard,
  onKeyboardHeightChange,
  resetKeyboardHeight,
  useKeyboardHeight,
} from '@/composables/forms/use-keyboard-height'
import type { FieldFocusEvent } from '@/platform/elements/element-events'
import { hideKeyboard } from '@/platform/keyboard'
import { windowInfo } from '@/platform/window-info'
import { deleteLastChar } from '@/utils/text'

const LEAST_PX = 264

/**
 * Emoji in the place of the keyboard, as high as that was, so that what stands above keeps still.
 *
 * `<emoji-panel v-if="isOpen" inline :style="{ height: `${height}px` }" @pick="pick" @delete="deleteLast" />`
 *
 * @param text what is being written, in a field with `v-on="fieldListeners"` that leaves the page where it is
 */
export function useEmojiPanel(text: Ref<string>) {
  const { keyboardVisible, lastKeyboardHeight } = useKeyboardHeight()
  const isOpen = ref(false)

  function open(): void {
    hideKeyboard()
    resetKeyboardHeight()
    isOpen.value = true
  }

  function close(): void {
    isOpen.value = false
  }

  watch(keyboardVisible, (visible) => visible && close())

  const height = computed(() =>
    Math.max(LEAST_PX, lastKeyboardHeight.value - windowInfo().safeAreaBottom),
  )

  const fieldListeners = {
    focus(event: FieldFocusEvent) {
      close()
      onInputFocusKeyboard(event)
    },
    keyboardheightchange: onKeyboardHeightChange,
  }

  return {
    isOpen,
    fieldListeners,
    open,
    close,
    toggle: () => (isOpen.value ? close() : open()),
    height,
    /** How far a bar above it stands from the edge of the screen; 0 while it is closed. */
    lift: computed(() => (isOpen.value ? height.value + windowInfo().safeAreaBottom : 0)),
    pick: (emoji: string) => void (text.value += emoji),
    deleteLast: () => void (text.value = deleteLastChar(text.value)),
  }
}

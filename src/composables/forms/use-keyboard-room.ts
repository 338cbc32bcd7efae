import { computed, onBeforeUnmount, watch } from 'vue'
import { bringFieldIntoSight } from '@/platform/keyboard'
import { resetKeyboardHeight, setKeyboardHeight, useKeyboardHeight } from './use-keyboard-height'

/**
 * Lets a long form scroll on while the soft keyboard is up, and brings the field that is written in above it.
 *
 * `<p-scroll v-bind="keyboardRoom"><u-input v-bind="fieldAboveKeyboard" … /></p-scroll>`
 */
export function useKeyboardRoom() {
  const { keyboardOffset } = useKeyboardHeight()
  watch(keyboardOffset, (height) => height > 0 && bringFieldIntoSight(), { flush: 'post' })
  // A field that is taken away reports nothing more.
  onBeforeUnmount(resetKeyboardHeight)

  return {
    keyboardRoom: computed(() => {
      const room = `${keyboardOffset.value}px`
      return { style: { paddingBottom: room, scrollPaddingBottom: room } }
    }),
    fieldAboveKeyboard: {
      adjustPosition: false,
      onFocus(height: number): void {
        setKeyboardHeight(height)
        bringFieldIntoSight()
      },
      onKeyboardheightchange: setKeyboardHeight,
    },
  }
}

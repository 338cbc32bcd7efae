import { computed, onBeforeUnmount, ref, watch } from 'vue'

const keyboardHeight = ref(0)
const lastKeyboardHeight = ref(0)
const keyboardVisible = computed(() => keyboardHeight.value > 0)
const keyboardOffset = computed(() => Math.round(keyboardHeight.value))

/** Takes a height in px as a text field reports it: 0 when the keyboard goes down. */
export function setKeyboardHeight(height: number) {
  if (height > 0) lastKeyboardHeight.value = height
  // The keyboard's own bars come and go; what makes room for it keeps still meanwhile.
  keyboardHeight.value = height > 0 ? Math.max(keyboardHeight.value, height) : 0
}

/** For a text field's "keyboardheightchange". */
export const onKeyboardHeightChange = ({ detail }: { detail: { height: number } }) =>
  setKeyboardHeight(detail.height)

/** For a text field's "focus": the keyboard may be up already. */
export const onInputFocusKeyboard = onKeyboardHeightChange

export const resetKeyboardHeight = () => setKeyboardHeight(0)

/**
 * Leaves no room for the keyboard behind when a field is taken away, which reports nothing more.
 *
 * @param holdsField whether the component shows one now
 */
export function forgetKeyboardAfter(holdsField: () => boolean): void {
  watch(holdsField, (holds) => holds || resetKeyboardHeight())
  onBeforeUnmount(() => holdsField() && resetKeyboardHeight())
}

/**
 * The soft keyboard as the app's text fields report it, in px: the room to keep free now, and how high the keyboard was
 * when it was last up, for a panel that takes its place.
 */
export const useKeyboardHeight = () => ({ keyboardVisible, keyboardOffset, lastKeyboardHeight })

import { nextTick, ref } from 'vue'

/**
 * Which field of a form has the focus, so that a tap anywhere on its row can give it.
 *
 * `<div @click="onRowTap('email')"><u-input :focus="hasInputFocus('email')" @blur="onFieldBlur('email')" /></div>`
 */
export function useInputFocus() {
  const focused = ref('')
  const hasInputFocus = (key: string) => focused.value === key

  /** Also one that has just lost the focus to a button, and is about to tell of it. */
  function focusField(key: string): void {
    focused.value = ''
    // A field acts on the change alone.
    void nextTick(() => (focused.value = key))
  }

  function onRowTap(key: string): void {
    if (!hasInputFocus(key)) focusField(key)
  }

  function onFieldBlur(key: string): void {
    if (hasInputFocus(key)) focused.value = ''
  }

  return { hasInputFocus, focusField, onRowTap, onFieldBlur }
}

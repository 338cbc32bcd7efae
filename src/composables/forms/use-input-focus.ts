import { nextTick, ref } from 'vue'

/**
 * Which field of a form has the focus, so that a tap anywhere on its row can give it.
 *
 * `<div @click="onRowTap('email')"><u-input :focus="hasInputFocus('email')" @blur="onFieldBlur('email')" /></div>`
 */
export function useInputFocus() {
  const focused = ref('')
  const hasInputFocus = (key: string) => focused.value === key

  function onRowTap(key: string): void {
    if (hasInputFocus(key)) return
    focused.value = ''
    // A field acts on the change alone.
    void nextTick(() => (focused.value = key))
  }

  function onFieldBlur(key: string): void {
    if (hasInputFocus(key)) focused.value = ''
  }

  return { hasInputFocus, onRowTap, onFieldBlur }
}

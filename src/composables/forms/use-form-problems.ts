import { ref } from 'vue'
import { translate, type MessageKey } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { useInputFocus } from './use-input-focus'

/**
 * Says what is wrong with a form, one thing at a time, and leads to the field that it is about.
 *
 * `if (!email.value) return refuse('commonLogin.errEmail')`
 *
 * @param fieldOfProblem the `form-field` for each message that is about one
 */
export function useFormProblems(fieldOfProblem: Readonly<Record<string, string>> = {}) {
  const focus = useInputFocus()
  /** Looks wrong until it is changed. */
  const wrongField = ref('')

  /**
   * Gives the false with which an action tells that it has done nothing.
   *
   * @param field for a message that several can share
   */
  function refuse(messageKey: MessageKey, field = fieldOfProblem[messageKey]): false {
    // Above the field, which comes into sight with the keyboard.
    showToast(translate(messageKey), { position: 'top' })
    wrongField.value = field ?? ''
    if (wrongField.value) focus.focusField(wrongField.value)
    return false
  }

  function onFieldChange(key: string): void {
    if (wrongField.value === key) wrongField.value = ''
  }

  return { ...focus, wrongField, refuse, onFieldChange }
}

export type FormProblems = ReturnType<typeof useFormProblems>

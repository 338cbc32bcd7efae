import { ref } from 'vue'
import { translate, type MessageKey } from '@/locale/locale'
import { useInputFocus } from './use-input-focus'
import { usePageToast } from './use-page-toast'

/**
 * Says what is wrong with a form, one thing at a time, and leads to the field that it is about.
 *
 * @param fieldOfProblem the field's key for each message key that is about one
 */
export function useFormProblems(fieldOfProblem: Readonly<Record<string, string>>) {
  const toast = usePageToast()
  const focus = useInputFocus()
  /** Looks wrong until it is changed. */
  const wrongField = ref('')

  function refuse(messageKey: MessageKey): void {
    toast.showToast(translate(messageKey))
    wrongField.value = fieldOfProblem[messageKey] ?? ''
    if (wrongField.value) focus.onRowTap(wrongField.value)
  }

  function onFieldChange(key: string): void {
    if (wrongField.value === key) wrongField.value = ''
  }

  return { ...focus, toast, wrongField, refuse, onFieldChange }
}

export type FormProblems = ReturnType<typeof useFormProblems>

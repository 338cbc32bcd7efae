import { computed, inject } from 'vue'
import { FORM_ITEM_VALIDATE_KEY, type FormItemValidateContext } from './form-context'
import { useFieldDisabled } from './use-field-disabled'

/** What a control takes from the form and the row around it; without them it stands for itself. */
export function useFormField(props: { readonly disabled?: boolean; readonly compact?: boolean }) {
  const row = inject<FormItemValidateContext | null>(FORM_ITEM_VALIDATE_KEY, null)
  return {
    disabled: useFieldDisabled(props),
    compact: computed(() => props.compact ?? !!row),
    validateOnBlur: () => row?.validateByTrigger('blur'),
    /** Names the control by its row for a screen reader, and tells it what is wrong. */
    rowAttributes: computed(() => row?.fieldAttributes),
  }
}

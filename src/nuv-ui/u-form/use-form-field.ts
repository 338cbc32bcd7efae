import { computed, inject } from 'vue'
import { FORM_ITEM_VALIDATE_KEY, type FormItemValidateContext } from './form-context'
import { useFieldDisabled } from './use-field-disabled'

interface FieldProps {
  readonly disabled?: boolean
  readonly compact?: boolean
  /** Names the control for a screen reader, also in a row that has a title. */
  readonly ariaLabel?: string
}

/** What a control takes from the form and the row around it; without them it stands for itself. */
export function useFormField(props: FieldProps) {
  const row = inject<FormItemValidateContext | null>(FORM_ITEM_VALIDATE_KEY, null)
  return {
    disabled: useFieldDisabled(props),
    compact: computed(() => props.compact ?? !!row),
    validateOnBlur: () => row?.validateByTrigger('blur'),
    /** Tells a screen reader what the control is for, by its row if need be, and what is wrong. */
    rowAttributes: computed(() => ({
      ...row?.fieldAttributes,
      ...(props.ariaLabel && { 'aria-label': props.ariaLabel }),
    })),
  }
}

import { computed, inject } from 'vue'
import {
  FORM_ITEM_DISABLED_KEY,
  FORM_KEY,
  type FormContext,
  type FormItemDisabledContext,
} from './form-context'

/** Whether a control is disabled: by itself, by the row that it stands in, or without a row by its form. */
export function useFieldDisabled(props: { readonly disabled?: boolean }) {
  const row = inject<FormItemDisabledContext | null>(FORM_ITEM_DISABLED_KEY, null)
  const form = inject<FormContext | null>(FORM_KEY, null)
  return computed(() => props.disabled || (row ? row.disabled : !!form?.disabledValue))
}

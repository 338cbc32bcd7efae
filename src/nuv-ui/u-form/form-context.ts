import type { FormSchema, ValidateTrigger } from './validation'

/** Under these keys a form and its rows speak to what lies in them. */
export const FORM_KEY = 'u-form'
export const FORM_ITEM_DISABLED_KEY = 'u-form-item-disabled'
export const FORM_ITEM_VALIDATE_KEY = 'u-form-item-validate'

/** What a form keeps of its rows. */
export interface FormRegistry {
  register(id: string, prop: string): void
  unregister(id: string): void
  /** The row's place in the order in which the rows came; -1 for a stranger. */
  indexOf(id: string): number
  /** What is wrong with exactly this field; empty when nothing is. */
  messageOf(prop: string): string
  /** Checks these fields, or all for none; true when nothing is wrong with them. */
  validate(props?: string | readonly string[]): Promise<boolean>
}

/** The settings of a form that its rows follow; the values are live. */
export interface FormContext extends FormRegistry {
  readonly modelValue: object | undefined
  readonly schemaValue: FormSchema<never> | undefined
  readonly triggerValue: ValidateTrigger | readonly ValidateTrigger[] | undefined
  readonly disabledValue: boolean
  readonly borderValue: boolean
  readonly centerValue: boolean
  readonly sizeValue: 'large' | ''
  readonly titleWidthValue: string | number | undefined
  readonly layoutValue: 'horizontal' | 'vertical' | ''
  readonly valueAlignValue: 'left' | 'right' | 'center' | ''
  readonly asteriskPositionValue: 'start' | 'end' | ''
  readonly hideAsteriskValue: boolean
  readonly ellipsisValue: boolean
}

export interface FormItemDisabledContext {
  readonly disabled: boolean
}

export interface FormItemValidateContext {
  readonly prop: string
  /** Checks the row's field when this is one of the row's triggers. */
  validateByTrigger(trigger: ValidateTrigger): void
  /** How a screen reader names and describes the control in the row. */
  readonly fieldAttributes: {
    readonly 'aria-label'?: string
    readonly 'aria-describedby'?: string
    readonly 'aria-invalid'?: 'true'
  }
}

/** Under this key a group speaks to its boxes. */
export const CHECKBOX_GROUP_KEY = 'u-checkbox-group'

/** The look that a group hands to its boxes, and that each box can set for itself. */
export interface CheckboxLook {
  /** "button" draws a chip to choose. */
  type?: 'circle' | 'square' | 'dot' | 'button'
  /** The side of the label on which the box stands. */
  placement?: 'left' | 'right'
  direction?: 'vertical' | 'horizontal'
  checkedColor?: string
  uncheckedColor?: string
}

/** The settings of a group; the values are live. */
export interface CheckboxGroupContext extends CheckboxLook {
  /** The names of the checked boxes. */
  readonly modelValue: readonly unknown[]
  readonly disabled: boolean
  readonly readonly: boolean
  /** How many boxes have to stay checked and how many can be; 0 sets no limit. */
  readonly min: number
  readonly max: number
  /** Checks the box with this name, or takes its check away. */
  changeSelectState(name: unknown): void
}

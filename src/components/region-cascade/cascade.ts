import type { DropdownOption } from '../filter-dropdown/dropdown-option'

/** One choice of a chain in which each depends on the one before, such as a city in its province. */
export interface CascadeLevel {
  key: string
  label: string
  /** Shows while nothing is picked. */
  ph: string
}

/** What is picked at a level. */
export interface CascadeValue {
  key: string
  code: string
  text: string
}

export interface CascadeLevelOptions {
  options: readonly DropdownOption[]
  /** It cannot be picked yet, mostly since nothing is at the level above. */
  disabled: boolean
}

export interface CascadeLevelRow extends CascadeLevel {
  /** "" when nothing is picked. */
  text: string
  disabled: boolean
}

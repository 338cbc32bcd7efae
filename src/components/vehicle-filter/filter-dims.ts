import type { LabeledValue } from '@/composables/texts/dict-labels'
import { translate, type MessageKey } from '@/locale/locale'
import type { FilterDimState, RangeState } from './filter-item'
import type { FilterOptions, OptionListKey } from './filter-options'

/** One dimension of a panel that holds several: a choice from an option list, or a range where it names none. */
export interface FilterDimDef {
  key: string
  labelKey: MessageKey
  unitKey?: MessageKey
  optionsKey?: OptionListKey
}

/** "Any" and the options of a dimension. */
export function dimOptionsOf(optionsKey: OptionListKey, options: FilterOptions): LabeledValue[] {
  return [{ value: '', label: translate('common.filter.any') }, ...options[optionsKey]]
}

export const isFullRange = ({ low, high, max }: Omit<RangeState, 'ticks'>) =>
  low === 0 && high === max

/** The dimensions of a panel; a choice that has no options is left out. */
export function buildFilterDims(
  defs: readonly FilterDimDef[],
  options: FilterOptions,
  chipValueOf: (key: string) => string,
  rangeOf?: (key: string) => RangeState,
): FilterDimState[] {
  return defs.flatMap(({ key, labelKey, unitKey, optionsKey }): FilterDimState[] => {
    const texts = { key, label: translate(labelKey), unit: unitKey ? translate(unitKey) : '' }
    if (!optionsKey) {
      const range = rangeOf!(key)
      return [{ ...texts, ...range, isRange: true, dirty: !isFullRange(range) }]
    }
    const choices = dimOptionsOf(optionsKey, options)
    const selected = chipValueOf(key)
    if (choices.length < 2) return []
    return [{ ...texts, options: choices, selected, isRange: false, dirty: selected !== '' }]
  })
}

export const anyDimDirty = (dims: readonly FilterDimState[]) => dims.some(({ dirty }) => dirty)

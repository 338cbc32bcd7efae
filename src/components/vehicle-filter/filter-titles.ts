import type { LabeledValue } from '@/composables/dict-labels'
import { translate } from '@/locale/locale'

export interface OptionDef {
  value: string
  labelKey: string
}

export const translateOptionDefs = (defs: readonly OptionDef[]): LabeledValue[] =>
  defs.map(({ value, labelKey }) => ({ value, label: translate(labelKey) }))

/** The chosen order's label; the first option is that of no choice. */
export const sortTitleOf = (sort: string, options: readonly LabeledValue[]): string =>
  options.find(({ value }) => value === sort)?.label || translate('common.filter.sort')

export const brandTitleOf = (brandName: string): string =>
  brandName || translate('common.filter.brand')

/** The title of the panel with all dimensions: it counts whatever filters the list. */
export const filterOpenTitle = (count: number): string =>
  count > 0 ? translate('common.filter.openCount', [count]) : translate('common.filter.open')

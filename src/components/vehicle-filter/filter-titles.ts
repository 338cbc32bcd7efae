import type { LabeledValue } from '@/composables/texts/dict-labels'
import { translate, type MessageKey } from '@/locale/locale'
import type { BrandGroup } from './filter-item'

export interface OptionDef {
  value: string
  labelKey: MessageKey
}

export const translateOptionDefs = (defs: readonly OptionDef[]): LabeledValue[] =>
  defs.map(({ value, labelKey }) => ({ value, label: translate(labelKey) }))

/** The chosen order's label; the first option is that of no choice. */
export const sortTitleOf = (sort: string, options: readonly LabeledValue[]): string =>
  options.find(({ value }) => value === sort)?.label || translate('common.filter.sort')

/** The chosen brand as the options name it: since the choice, the language may have changed. */
export function brandTitleOf(
  { brandId, brandName }: { brandId: number; brandName: string },
  groups: readonly BrandGroup[],
): string {
  const brand = groups.flatMap(({ items }) => items).find(({ id }) => id === brandId)
  return brand?.name || brandName || translate('common.filter.brand')
}

/** The title of the panel with all dimensions: it counts whatever filters the list. */
export const filterOpenTitle = (count: number): string =>
  count > 0 ? translate('common.filter.openCount', [count]) : translate('common.filter.open')

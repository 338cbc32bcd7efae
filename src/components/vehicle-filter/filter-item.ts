import type { LabeledValue } from '@/composables/texts/dict-labels'

interface FilterItemBase {
  /** Every event of the bar names its item by it. */
  key: string
  /** The text in the bar. */
  title: string
  /** The item filters the list: its title looks so. */
  applied: boolean
}

export interface ChipsFilterItem extends FilterItemBase {
  kind: 'chips'
  /** What is chosen here, for a screen reader: the title may tell the choice instead. */
  name: string
  options: readonly LabeledValue[]
  selected: string
  /** A choice closes the panel and counts at once, so that it needs no buttons. */
  closeOnPick?: boolean
}

export interface BrandFilterItem extends FilterItemBase {
  kind: 'brand'
  /** Undefined while they load. */
  groups: readonly BrandGroup[] | undefined
  /** 0 for any. */
  brandId: number
}

/** From 0 to `max`, where a bound at its end is none. */
export interface RangeState {
  low: number
  high: number
  max: number
  /** The positions that are labelled. */
  ticks: readonly number[]
}

export interface RangeFilterItem extends FilterItemBase, RangeState {
  kind: 'range'
  name: string
  /** What the numbers count. */
  unit: string
}

export interface DimsFilterItem extends FilterItemBase {
  kind: 'dims'
  dims: readonly FilterDimState[]
}

/** One title of the filter bar with what its panel shows. */
export type FilterItem = ChipsFilterItem | BrandFilterItem | RangeFilterItem | DimsFilterItem

interface FilterDimBase {
  key: string
  label: string
  /** "" for none. */
  unit: string
  /** The dimension filters. */
  dirty: boolean
}

/** One of several dimensions in one panel: a choice of options, or a range. */
export type FilterDimState = FilterDimBase &
  (
    | ({ isRange: true } & RangeState)
    | { isRange: false; options: readonly LabeledValue[]; selected: string }
  )

export interface BrandOption {
  id: number
  name: string
  /** As the record holds it; it may be empty. */
  logo: string
}

export interface BrandGroup {
  /** One letter, or "#". */
  letter: string
  items: readonly BrandOption[]
}

/** What a filter bar tells its list; each event begins with the key of the item that it comes from. */
export type FilterEvents = {
  /** The panel begins to open. The one before it may still be on its way out. */
  panelOpen: [item: string]
  /** The panel is gone. */
  panelClose: [item: string]
  pick: [item: string, value: string]
  pickBrand: [item: string, id: number, name: string]
  rangeChange: [item: string, low: number, high: number]
  pickChip: [item: string, dim: string, value: string]
  setRange: [item: string, dim: string, low: number, high: number]
  reset: [item: string]
  apply: [item: string]
}

/** For `v-on` at a filter bar. */
export type FilterListeners = {
  [Event in keyof FilterEvents]?: (...told: FilterEvents[Event]) => void
}

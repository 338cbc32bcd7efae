import { clamp } from '@/utils/clamp'

/** One row of a column. */
export interface PickerOption {
  /** Its position in its list. */
  readonly order: number
  readonly value: unknown
  readonly label: string
  readonly disabled: boolean
  readonly children: readonly PickerOption[]
  /** The raw option carried a list of children, be it an empty one. */
  readonly hasChildren: boolean
}

export type PickerGroup = readonly PickerOption[]

export interface PickerModel {
  /** The options of each column. */
  readonly groups: readonly PickerGroup[]
  /** The first column's options where the columns depend on each other, else empty. */
  readonly tree: PickerGroup
  /** The selected position of each column. */
  readonly selected: readonly number[]
}

/** What `change` tells: one entry per column each, and the column that caused it. */
export interface PickerChange {
  readonly selectedValues: unknown[]
  readonly selectedOptions: PickerOption[]
  readonly selectedLabels: string[]
  readonly selectedIndexes: number[]
  readonly columnIndex: number
}

/** The fields of a raw option that hold its value, its label and its children. */
export interface PickerKeys {
  readonly value: string
  readonly label: string
  readonly children: string
}

const EMPTY: PickerOption = {
  order: 0,
  value: null,
  label: '',
  disabled: false,
  children: [],
  hasChildren: false,
}

const textOf = (value: unknown) => String(value ?? '')

function toPickerOption(raw: unknown, order: number, keys: PickerKeys): PickerOption {
  if (typeof raw !== 'object' || !raw || Array.isArray(raw))
    return { ...EMPTY, order, value: raw ?? null, label: textOf(raw) }
  const record = raw as Record<string, unknown>
  const value = record[keys.value]
  const label = record[keys.label]
  const children = record[keys.children]
  return {
    order,
    value: value ?? label ?? null,
    label: textOf(label ?? value),
    disabled: record.disabled === true,
    children: Array.isArray(children) ? toPickerGroup(children, keys) : [],
    hasChildren: Array.isArray(children),
  }
}

const toPickerGroup = (raw: readonly unknown[], keys: PickerKeys): PickerGroup =>
  raw.map((option, order) => toPickerOption(option, order, keys))

/** Values count as equal when they read the same, since forms hold numbers as texts. */
export function samePickerValues(a: readonly unknown[], b: readonly unknown[]): boolean {
  return a.length === b.length && a.every((value, index) => textOf(value) === textOf(b[index]))
}

/** The position itself when it can be picked, else the nearest before it that can, else the nearest after it. */
export function nearestEnabledIndex(group: PickerGroup, wanted: number): number {
  const index = clamp(wanted, 0, group.length - 1)
  const before = group.findLastIndex((option, i) => i <= index && !option.disabled)
  if (before >= 0) return before
  return Math.max(
    index,
    group.findIndex((option) => !option.disabled),
  )
}

/** The position that shows a value; a value that the column lacks shows as its first option. */
function pickerIndexOfValue(group: PickerGroup, value: unknown): number {
  const found = group.findIndex((option) => textOf(option.value) === textOf(value))
  return nearestEnabledIndex(group, found)
}

const matchSelectedIndexes = (groups: readonly PickerGroup[], values: readonly unknown[]) =>
  groups.map((group, column) => pickerIndexOfValue(group, values[column]))

function groupsAlongValues(tree: PickerGroup, values: readonly unknown[]): PickerGroup[] {
  const groups = [tree]
  for (const [column, value] of values.entries()) {
    const group = groups[column]!
    const children = group[pickerIndexOfValue(group, value)]!.children
    if (!children.length) break
    groups.push(children)
  }
  return groups
}

/**
 * Reads the options: a flat list is one column, a list of lists one column each, and with `cascade` a list of options
 * with children a tree, where each column holds the children of what is selected in the one before it.
 */
export function buildPickerModel(
  columns: readonly unknown[],
  values: readonly unknown[],
  keys: PickerKeys,
  cascade: boolean,
): PickerModel {
  const isFlat = !Array.isArray(columns[0])
  const first = isFlat ? toPickerGroup(columns, keys) : []
  const tree = cascade && first[0]?.hasChildren ? first : []
  const groups = tree.length
    ? groupsAlongValues(tree, values)
    : isFlat
      ? [first].filter((group) => group.length)
      : columns.map((column) => toPickerGroup(Array.isArray(column) ? column : [column], keys))
  return { groups, tree, selected: matchSelectedIndexes(groups, values) }
}

/**
 * Selects a position of a column, or the nearest that can be picked. In a tree the columns after it start anew from
 * their first options.
 */
export function selectPickerOption(
  model: PickerModel,
  columnIndex: number,
  position: number,
): PickerModel {
  const wanted = [...model.selected]
  wanted[columnIndex] = position
  if (!model.tree.length) {
    wanted[columnIndex] = nearestEnabledIndex(model.groups[columnIndex]!, position)
    return { ...model, selected: wanted }
  }
  const groups: PickerGroup[] = []
  const selected: number[] = []
  let group = model.tree
  while (group.length) {
    const column = groups.length
    const index = nearestEnabledIndex(group, column <= columnIndex ? wanted[column]! : 0)
    groups.push(group)
    selected.push(index)
    group = group[index]!.children
  }
  return { ...model, groups, selected }
}

export function describePickerChange(model: PickerModel, columnIndex: number): PickerChange {
  const selectedOptions = model.groups.map((group, i) => group[model.selected[i]!] ?? EMPTY)
  return {
    selectedValues: selectedOptions.map((option) => option.value),
    selectedOptions,
    selectedLabels: selectedOptions.map((option) => option.label),
    selectedIndexes: [...model.selected],
    columnIndex,
  }
}

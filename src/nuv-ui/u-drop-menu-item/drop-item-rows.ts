/** One option of an item's list. */
export interface DropItemRow {
  readonly label: string
  /** A second text, "" for none. */
  readonly tip: string
  /** What a pick reports. */
  readonly value: unknown
  readonly selected: boolean
  /** The option itself. */
  readonly raw: unknown
}

/** The fields of an option that hold its value, its label and its tip. */
export interface DropItemKeys {
  readonly value: string
  readonly label: string
  readonly tip: string
}

const textOf = (value: unknown) => (typeof value === 'object' ? '' : String(value ?? ''))

/** Reads the options, which are records or plain values. */
export function dropItemRows(
  options: readonly unknown[],
  selected: unknown,
  keys: DropItemKeys,
): DropItemRow[] {
  return options.map((raw) => {
    const record = typeof raw === 'object' && raw ? (raw as Record<string, unknown>) : {}
    const value = keys.value in record ? record[keys.value] : raw
    return {
      label: textOf(record[keys.label]) || textOf(value),
      tip: textOf(record[keys.tip]),
      value,
      selected: value === selected,
      raw,
    }
  })
}

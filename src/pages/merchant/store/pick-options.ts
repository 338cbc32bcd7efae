import { matchesDropdownKeyword, toKeyword } from '@/components/filter-dropdown/dropdown-option'

/** A choice of a long list, of which several are picked. */
export interface StorePickOption {
  value: string
  label: string
  /** As the record holds it. */
  logo?: string
  /** The second line. */
  sub?: string
  /** Under which it stands. */
  letter?: string
}

export interface PickGroup {
  letter: string
  items: readonly StorePickOption[]
}

/** The options whose name holds what was typed, under their letters, all in the order in which they come. */
export function groupPickOptions(options: readonly StorePickOption[], typed: string): PickGroup[] {
  const keyword = toKeyword(typed)
  const groups = new Map<string, StorePickOption[]>()
  for (const option of options) {
    if (!matchesDropdownKeyword(option.label, keyword)) continue
    const { letter = '' } = option
    groups.set(letter, [...(groups.get(letter) ?? []), option])
  }
  return [...groups].map(([letter, items]) => ({ letter, items }))
}

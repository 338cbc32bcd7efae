/** A choice of a dropdown, a pick list or a cascade. */
export interface DropdownOption {
  value: string
  label: string
  /** At the side of a dropdown's row. */
  note?: string
  /** The second line in a pick list. */
  sub?: string
}

/** What a search looks for, given what was typed. */
export const toKeyword = (typed: string) => typed.trim().toLowerCase()

export function matchesDropdownKeyword(text: string, keyword: string): boolean {
  return text.toLowerCase().includes(keyword)
}

import type { CategoryNode } from '@/api/dictionaries'
import type { DropdownOption } from '../filter-dropdown/dropdown-option'

/** The choice of a filter that leaves nothing out; all others are ids. */
export const SUBCATEGORY_ALL_VALUE = '0'

/** Categories, or the topics of posts, to choose from. */
export const categoriesToOptions = (
  entries: readonly { id: number; name: string }[],
): DropdownOption[] => entries.map(({ id, name }) => ({ value: String(id), label: name }))

/** What the chosen category is divided into, after the choice of all of it; nothing when it is not. */
export function buildSubCategoryOptions(
  categories: readonly CategoryNode[],
  categoryValue: string,
  allLabel: string,
): DropdownOption[] {
  const children = categories.find(({ id }) => String(id) === categoryValue)?.children ?? []
  if (children.length === 0) return []
  return [{ value: SUBCATEGORY_ALL_VALUE, label: allLabel }, ...categoriesToOptions(children)]
}

/** The name of what is chosen; that of the filter while it leaves nothing out. */
export const forumFilterLabel = (
  options: readonly DropdownOption[],
  value: string,
  filterName: string,
): string =>
  (value !== SUBCATEGORY_ALL_VALUE && options.find((option) => option.value === value)?.label) ||
  filterName

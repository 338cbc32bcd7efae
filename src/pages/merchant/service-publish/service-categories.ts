import { fetchCategories, type CategoryNode } from '@/api/dictionaries'
import type { DropdownOption } from '@/components/filter-dropdown/dropdown-option'
import { oncePerLocale } from '@/locale/once-per-locale'

/** Stands before a category within another one, and once more for each further level. */
const INDENT = '\u3000'
const BRANCH = '─ '

/** Each category is followed by those within it. */
export const flattenServiceCategories = (
  categories: readonly CategoryNode[],
  depth = 0,
): DropdownOption[] =>
  categories.flatMap(({ id, name, children }) => [
    { value: String(id), label: (depth ? INDENT + BRANCH.repeat(depth - 1) : '') + name },
    ...flattenServiceCategories(children, depth + 1),
  ])

/** The name alone, as it stands where no other category is beside it. */
export const categoryName = ({ label }: DropdownOption) => label.replace(/^[\s─]+/, '')

export const loadServiceCategories = oncePerLocale(async () =>
  flattenServiceCategories((await fetchCategories({ type: 'service' })).list),
)

import type { ConfigGroup } from '@/api/vehicles'

export interface SpecRow {
  label: string
  value: string
}

export interface SpecGroup {
  title: string
  /** A short tag beside the title. */
  badge?: string
  rows: readonly SpecRow[]
}

const hasValue = ({ value }: { value: string }) => value !== '' && value !== '-'

/** The groups of a vehicle's configuration for the spec table, without what has no value. */
export function buildSpecGroups(
  groups: readonly ConfigGroup[],
  paramBadge: string,
  configBadge: string,
): SpecGroup[] {
  const badges: Record<string, string> = { param: paramBadge, config: configBadge }
  return groups
    .map(({ groupName, type, items }) => ({
      title: groupName,
      badge: badges[type] ?? '',
      rows: items.filter(hasValue).map(({ name, value }) => ({ label: name, value })),
    }))
    .filter(({ rows }) => rows.length > 0)
}

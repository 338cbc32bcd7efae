import { computed, shallowReactive } from 'vue'
import type { DropdownOption } from '@/components/filter-dropdown/dropdown-option'
import { toLabeledValues } from '@/composables/texts/dict-labels'
import {
  loadOptionsBelow,
  type ChainKey,
  type ChainOption,
  type PublishOptions,
} from './publish-choices'
import {
  BRAND_CHAIN_FIELDS,
  PUBLISH_FIELDS,
  REGION_CHAIN_FIELDS,
  type PublishFieldKey,
} from './publish-fields'
import { valueCode, type PublishValues } from './publish-values'

const CHAINS: readonly (readonly ChainKey[])[] = [BRAND_CHAIN_FIELDS, REGION_CHAIN_FIELDS]
const chainField = (key: PublishFieldKey) => CHAINS.flat().find((field) => field === key)

/**
 * What can be picked for each field of a listing, given what is picked so far.
 *
 * @param options undefined until they are loaded
 */
export function usePublishOptions(
  values: () => PublishValues,
  options: () => PublishOptions | undefined,
) {
  /** What lies below each choice that was ever made here, so that a late reply finds its own place. */
  const below = shallowReactive(new Map<string, readonly ChainOption[]>())

  /** Loads what can be picked next, if that depends on the field. */
  async function loadNext(key: PublishFieldKey, code: string): Promise<void> {
    const field = chainField(key)
    if (field && code) below.set(`${field} ${code}`, await loadOptionsBelow(field, code))
  }

  const loadAllNext = (picked: PublishValues) =>
    Promise.all(CHAINS.flat().map((field) => loadNext(field, valueCode(picked, field))))

  /** The fields of a chain up to this one that are still to be picked, and what there is to pick. */
  function restOf(field: ChainKey) {
    const chain = CHAINS.find((fields) => fields.includes(field))!
    const upTo = chain.slice(0, chain.indexOf(field) + 1)
    const parent = upTo.slice(0, -1).findLast((key) => valueCode(values(), key))
    return {
      fields: upTo.slice(parent ? upTo.indexOf(parent) + 1 : 0),
      found: parent ? below.get(`${parent} ${valueCode(values(), parent)}`) : options()?.first,
    }
  }

  function optionsOf(key: PublishFieldKey): readonly DropdownOption[] {
    const { dict } = PUBLISH_FIELDS[key]
    if (dict) return toLabeledValues(options()?.dictionary[dict] ?? [])
    const field = chainField(key)
    return (field && restOf(field).found?.filter((option) => option.field === field)) ?? []
  }

  /** The levels of the picked country: some have no provinces, some cities no districts. */
  const regionLevelKeys = computed(() =>
    REGION_CHAIN_FIELDS.filter((key) => {
      const { fields, found } = restOf(key)
      return !found || found.some(({ field }) => fields.includes(field))
    }),
  )

  return { optionsOf, regionLevelKeys, loadAllNext }
}

/*
 * Fits the fields of the form to the general cascade sheet, once for the region and once for brand
 * and model. The sheet gets functions that read the form's values, levels and options when called,
 * and hands each pick back through `pick`; no choice is kept here.
 */
import type { DropdownOption } from '@/components/filter-dropdown/dropdown-option'
import { useCascadeSheet } from '@/components/region-cascade/use-cascade-sheet'
import { translate } from '@/locale/locale'
import type { ChainKey } from './publish-choices'
import { BRAND_CHAIN_FIELDS, PUBLISH_FIELDS, type PublishFieldKey } from './publish-fields'
import { valueCode, valueText, type PublishValues } from './publish-values'

interface CascadeOwner {
  values: () => PublishValues
  optionsOf: (key: ChainKey) => readonly DropdownOption[]
  regionLevelKeys: () => readonly ChainKey[]
  /** Settles when the options of the next level are there. */
  pick: (key: ChainKey, code: string, text: string) => unknown
}

/** The sheets in which a place, and a brand with its series and model, are picked level by level. */
export function usePublishCascades({ values, optionsOf, regionLevelKeys, pick }: CascadeOwner) {
  // `field` only gives the sheet its title; what is picked goes into the fields that `keys` lists,
  // from the top level down.
  const useSheet = (field: PublishFieldKey, keys: () => readonly ChainKey[], searchable: boolean) =>
    useCascadeSheet({
      title: () => translate(PUBLISH_FIELDS[field].labelKey),
      levels: () =>
        keys().map((key) => ({
          key,
          label: translate(PUBLISH_FIELDS[key].labelKey),
          ph: translate('merchantPublish.pleaseSelect'),
        })),
      pickTitle: (_, label) => translate('merchantPublish.cascadePickLevel', [label]),
      searchHint: (_, label) => translate('merchantPublish.cascadeSearch', [label]),
      picked: () =>
        keys().map((key) => ({
          key,
          code: valueCode(values(), key),
          text: valueText(values(), key),
        })),
      optionsFor: (key) => {
        const options = optionsOf(key as ChainKey)
        // A level has nothing to offer while the one above it is not picked or its options are
        // still on their way.
        return { options, disabled: options.length === 0 }
      },
      // The result of `pick` is returned so that the sheet can wait for the next level's options.
      onPicked: (key, code, text) => pick(key as ChainKey, code, text),
      searchable,
      separator: ' · ',
    })

  // The region levels are asked for anew since they change with the country; those of the brand
  // are fixed.
  return {
    region: useSheet('region', regionLevelKeys, false),
    brandModel: useSheet('brandModel', () => BRAND_CHAIN_FIELDS, true),
  }
}

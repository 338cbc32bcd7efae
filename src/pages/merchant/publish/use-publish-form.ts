import { computed, shallowRef, watch } from 'vue'
import { fetchDealerVehicle } from '@/api/dealer-vehicles'
import { toggleCode } from '@/components/choice-chips/toggle-code'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { listingLockReason } from '@/composables/navigation/open-listing-form'
import { currentLocale, translate, type MessageKey } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { licenceDraft, storedLicence } from './licence-draft'
import { listingValues, newListing, newListingValues, storedListing } from './listing-values'
import { loadPublishOptions } from './publish-choices'
import { PUBLISH_CHIP_GROUPS, type PublishChipGroup, type PublishFieldKey } from './publish-fields'
import type { WholeForm } from './publish-payload'
import type { PublishSnapshot } from './publish-snapshot'
import {
  applyValues,
  typed,
  valueCode,
  type PublishValue,
  type PublishValues,
} from './publish-values'
import { usePublishMedia } from './use-publish-media'
import { usePublishOptions } from './use-publish-options'

/**
 * What a merchant tells of a car, and what he can choose from.
 *
 * @param id of the listing to change, 0 for a new one
 */
export function usePublishForm(id: number) {
  const values = shallowRef<PublishValues>({})
  const tagCodes = shallowRef<readonly string[]>([])
  const highlightCodes = shallowRef<readonly string[]>([])
  const codesOf = { tags: tagCodes, highlights: highlightCodes }
  const media = usePublishMedia()

  const loader = useRecordLoader(
    async () => {
      const [options, car] = await Promise.all([
        loadPublishOptions(),
        id > 0 ? fetchDealerVehicle(id) : undefined,
      ])
      const filled = car ? listingValues(car, options.dictionary) : newListingValues()
      // Read anew, the form has what was picked since.
      await loadAllNext({ ...filled, ...values.value })
      return { options, car, filled }
    },
    { reloadOn: [currentLocale] },
  )
  const options = () => loader.record.value?.options
  const { optionsOf, regionLevelKeys, loadAllNext } = usePublishOptions(() => values.value, options)

  /** Without its options, the level below a pick cannot be picked. */
  const next = useRecordLoader(() => loadAllNext(values.value), { untilAnswered: true })

  /** Says what is picked in the language that the options have by now. */
  function reword() {
    const reworded = { ...values.value }
    for (const [key, { code }] of Object.entries(reworded) as [PublishFieldKey, PublishValue][]) {
      const option = code && optionsOf(key).find(({ value }) => value === code)
      if (option) reworded[key] = { code, text: option.label }
    }
    values.value = reworded
  }

  /** The listing as it was when the form was opened, then as it was sent. */
  const versions: WholeForm[] = []
  /** An order may have come since the merchant saw the car in a list. */
  const lockReason = shallowRef<MessageKey | ''>('')
  let isFilled = false
  watch(
    loader.record,
    (loaded) => {
      if (!loaded) return
      if (isFilled) return reword()
      isFilled = true
      const { car, filled, options } = loaded
      values.value = filled
      tagCodes.value = car?.tagIds.map(String) ?? []
      highlightCodes.value = car?.highlightIds.map(String) ?? []
      versions.push(car ? storedListing(car, options.dictionary) : newListing())
      if (!car) return
      lockReason.value = listingLockReason(car)
      media.showStored(car.images)
      licenceDraft.value = { photo: storedLicence(car.drivingLicenceUrl ?? '') }
    },
    { flush: 'sync' },
  )

  return {
    loader,
    lockReason,
    versions,
    values,
    media,
    optionsOf,
    regionLevelKeys,

    snapshot: computed((): PublishSnapshot => ({
      values: values.value,
      images: media.images.value,
      tagCodes: tagCodes.value,
      highlightCodes: highlightCodes.value,
      regionLevelKeys: regionLevelKeys.value,
    })),

    type(key: PublishFieldKey, text: string): void {
      values.value = { ...values.value, [key]: typed(text) }
    },

    /** Settles when the options that depend on it are there. */
    async pick(key: PublishFieldKey, code: string, text: string): Promise<void> {
      const change = { [key]: { code, text } }
      values.value =
        code === valueCode(values.value, key)
          ? { ...values.value, ...change }
          : applyValues(values.value, change)
      await next.load()
    },

    async apply(updates: PublishValues): Promise<void> {
      values.value = applyValues(values.value, updates)
      await next.load()
    },

    /** The labels on offer, with those that are set. */
    chipGroups: computed(() =>
      PUBLISH_CHIP_GROUPS.map((group) => ({
        group,
        options: options()?.[group.key] ?? [],
        selected: codesOf[group.key].value,
      })),
    ),
    toggleChip({ key, limit }: PublishChipGroup, code: string): void {
      const picked = codesOf[key].value
      const codes = toggleCode(picked, code)
      if (limit > 0 && codes.length > Math.max(limit, picked.length))
        showToast(translate('merchantPublish.tagLimitReached', [limit]))
      else codesOf[key].value = codes
    },
  }
}

export type PublishForm = ReturnType<typeof usePublishForm>

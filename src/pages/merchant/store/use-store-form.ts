import { computed, ref, watch } from 'vue'
import { Region } from '@/api/dictionaries'
import { DealerShop, fetchDealerShop, updateDealerShop } from '@/api/shop'
import { useActions } from '@/composables/actions/use-actions'
import { useFormOwner } from '@/composables/forms/use-form-owner'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { useKeyboardRoom } from '@/composables/forms/use-keyboard-room'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { fillHoles } from '@/utils/record'
import type { StoreSectionKey } from './store-sections'
import {
  buildShopUpdate,
  readStoreValues,
  wrongFigure,
  type ImageSlot,
  type StoreImage,
  type StoreValues,
} from './store-values'
import { loadRegionNames, useCompanyAddress } from './use-company-address'
import { useStoreImages } from './use-store-images'
import { useStorePickSheets } from './use-store-pick-sheets'
import { useUnsavedEdits } from './use-unsaved-edits'

/** What buyers read of a shop, as its people change it. */
export function useStoreForm() {
  const section = ref<StoreSectionKey>('media')
  const { values, changed, takeStored, markSaved } = useUnsavedEdits<StoreValues>(
    readStoreValues(fillHoles({}, DealerShop), Region),
  )

  const loader = useRecordLoader(
    async () => {
      const shop = await fetchDealerShop()
      return { shop, region: await loadRegionNames(shop) }
    },
    { reloadOn: [currentLocale] },
  )
  const storedValues = () => {
    const { shop, region } = loader.record.value!
    return readStoreValues(shop, region)
  }
  watch(loader.record, (stored) => stored && takeStored(storedValues()), { flush: 'sync' })
  useFormOwner(loader.load)

  const images = useStoreImages(values)
  const address = useCompanyAddress(
    () => values.companyAddress,
    (next) => (values.companyAddress = next),
  )
  const problems = useFormProblems({
    get 'merchantStore.shopPairHint'() {
      return values.shopCity.trim() ? 'shopAddress' : 'shopCity'
    },
  })

  /** Buyers find a showroom by both. One that was stored without may stay so. */
  const lacksHalfOfPlace = () =>
    changed.value.some((field) => field === 'shopCity' || field === 'shopAddress') &&
    !(values.shopCity.trim() && values.shopAddress.trim())

  const { busy: saving, save } = useActions({
    async save() {
      if (changed.value.length === 0) {
        showToast(translate('merchantStore.noChange'))
        return false
      }
      if (lacksHalfOfPlace()) {
        section.value = 'hours'
        return problems.refuse('merchantStore.shopPairHint')
      }
      const figure = wrongFigure(values)
      if (figure) {
        section.value = figure === 'latitude' || figure === 'longitude' ? 'hours' : 'all'
        return problems.refuse('common.errFigure', figure)
      }
      const fields = changed.value
      const edits = Object.fromEntries(fields.map((field) => [field, values[field]]))
      // What is sent together with a change may have been changed by a colleague since.
      if (!(await loader.reload())) return false
      const saved = { ...storedValues(), ...edits, ...(await images.uploadStoreImages(fields)) }
      await updateDealerShop(buildShopUpdate(saved, fields))
      markSaved(saved)
      showToast(translate('merchantStore.saved'))
      void loader.refresh()
    },
  })

  return {
    section,
    loader,
    shop: computed(() => loader.record.value?.shop),
    values,
    images,
    /** A picked image that the shop does not have yet. */
    isUnsaved: (slot: ImageSlot, image: StoreImage) =>
      image.localPath !== '' && changed.value.includes(slot),
    address,
    problems,
    picks: useStorePickSheets(values),
    saving,
    save,
    ...useKeyboardRoom(),
  }
}

export type StoreForm = ReturnType<typeof useStoreForm>

/*
 * Loads the shop, keeps what its people type apart from what is stored, and sends only the changed
 * fields. Each record that the loader brings becomes form values and goes through takeStored,
 * which renews untouched fields and merges or keeps edited ones. The image, address and pick
 * helpers work on the same values object, so what they set counts as changed, too. A save checks
 * the changed fields, uploads their images, reads the shop again, checks once more, and sends the
 * update last.
 */
import { computed, ref, watch } from 'vue'
import { Region } from '@/api/dictionaries'
import { DealerShop, fetchDealerShop, updateDealerShop } from '@/api/shop'
import { useActions } from '@/composables/actions/use-actions'
import { keepNewerParts } from '@/composables/forms/keep-newer'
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
  isSamePhoto,
  MAX_VENUE_PHOTOS,
  readStoreValues,
  wrongFigure,
  type ImageSlot,
  type StoreImage,
  type StoreValues,
} from './store-values'
import { loadRegionNames, useCompanyAddress } from './use-company-address'
import { tellVenueFull, useStoreImages } from './use-store-images'
import { useStorePickSheets } from './use-store-pick-sheets'
import { useUnsavedEdits } from './use-unsaved-edits'

/** What buyers read of a shop, as its people change it. */
export function useStoreForm() {
  const section = ref<StoreSectionKey>('media')
  const edits = useUnsavedEdits<StoreValues>(readStoreValues(fillHoles({}, DealerShop), Region), {
    // Called by takeStored for a field with unsaved edits only. Days are matched by number, so a
    // user's change of one day can stand beside a colleague's change of another.
    week: (stored, versions) => keepNewerParts(stored, versions, (a, b) => a.day === b.day),
    venuePhotos: (stored, versions) => keepNewerParts(stored, versions, isSamePhoto),
    scopeTags: keepNewerParts,
    serviceTags: keepNewerParts,
    tradeModes: keepNewerParts,
    exportMarkets: keepNewerParts,
    mainBrands: keepNewerParts,
  })
  const { values, changed, takeStored } = edits

  // Shop and region names come as one record, so a shop is never shown with the names read for an
  // earlier one.
  const loader = useRecordLoader(
    async () => {
      const shop = await fetchDealerShop()
      return { shop, region: await loadRegionNames(shop) }
    },
    { reloadOn: [currentLocale] },
  )
  // Needs a loaded record: the watcher calls it for a record that is there, and save calls it
  // after a reload that succeeded.
  const storedValues = () => {
    const { shop, region } = loader.record.value!
    return readStoreValues(shop, region)
  }
  // Must be sync: save goes on right after its reload, and its second check and the values it
  // sends have to include what takeStored has just merged.
  watch(loader.record, (stored) => stored && takeStored(storedValues()), { flush: 'sync' })
  useFormOwner({ load: loader.load, isUnsaved: () => changed.value.length > 0 })

  const images = useStoreImages(values)
  const address = useCompanyAddress(
    () => values.companyAddress,
    (next) => (values.companyAddress = next),
  )
  // The getters choose the field anew at each reading: with a city but no address the hint belongs
  // to shopAddress, with neither to shopCity.
  const problems = useFormProblems({
    get 'merchantStore.shopPairHint'() {
      return values.shopCity.trim() ? 'shopAddress' : 'shopCity'
    },
    get 'merchantStore.coordPairHint'() {
      return values.latitude.trim() ? 'longitude' : 'latitude'
    },
  })

  /** False, and the user is told why, when these fields cannot be saved as they are. What was stored so may stay so. */
  function isFine(fields: readonly (keyof StoreValues)[]): boolean {
    const { shopCity, shopAddress, venuePhotos } = values
    const hasPlace = fields.includes('shopCity') || fields.includes('shopAddress')
    // Buyers find a showroom by both.
    if (hasPlace && !(shopCity.trim() && shopAddress.trim())) {
      section.value = 'hours'
      return problems.refuse('merchantStore.shopPairHint')
    }
    // A wrong figure that is stored already and was not changed does not stop the save.
    const figure = wrongFigure(values)
    if (figure && fields.includes(figure)) {
      section.value = figure === 'latitude' || figure === 'longitude' ? 'hours' : 'all'
      return problems.refuse('common.errFigure', figure)
    }
    // Each negation tells whether a text is blank, so the check below refuses exactly one filled
    // field: "42.8" and "" give false !== true. Two blank ones pass, so a point can be taken away.
    const hasPoint = fields.includes('latitude') || fields.includes('longitude')
    // One alone is a place in another country.
    if (hasPoint && !values.latitude.trim() !== !values.longitude.trim()) {
      section.value = 'hours'
      return problems.refuse('merchantStore.coordPairHint')
    }
    // Picking cuts the list at the limit, but takeStored can replace it with a merged one, so the
    // length is checked here, too.
    if (!fields.includes('venuePhotos') || venuePhotos.length <= MAX_VENUE_PHOTOS) return true
    section.value = 'media'
    tellVenueFull()
    return false
  }

  const { busy: saving, save } = useActions({
    async save() {
      // Taken once for the whole save. A field first edited while this runs is not sent, and stays
      // changed for the next save.
      const fields = changed.value
      if (fields.length === 0) {
        showToast(translate('merchantStore.noChange'))
        return false
      }
      // Checked before the upload, so that nobody waits for photos only to be refused.
      if (!isFine(fields)) return false
      // On a slow line that takes minutes, in which colleagues save, too.
      await images.uploadStoreImages(fields)
      // A colleague may have changed the shop since, also what is sent together with these fields.
      if (!(await loader.reload()) || !isFine(fields)) return false
      // Read after the reload, so these are the merged values, not those from the start of the
      // save.
      const edited = Object.fromEntries(fields.map((field) => [field, values[field]]))
      // Later parts win: the stored record, then the edits, then the image lists with their keys.
      // The second upload passes over images that have a key and sends only those that came into
      // the slots since the first.
      const saved = { ...storedValues(), ...edited, ...(await images.uploadStoreImages(fields)) }
      await edits.save(saved, fields, () => updateDealerShop(buildShopUpdate(saved, fields)))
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

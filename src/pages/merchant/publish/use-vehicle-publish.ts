/*
 * Leads a merchant through the steps of a vehicle listing and sends the result, either as a new
 * listing or as a change to a stored one. Taps on the bar arrive at onBarAction, which moves
 * between the steps or starts submit. A submit passes the check for missing fields, then the
 * doubts, and only then goes out through send. The payload is put together from the form's
 * snapshot and the shared licenceDraft, while form.versions is what it is compared and merged
 * with.
 */
import { computed, ref, watch } from 'vue'
import { apiErrorCode } from '@/api/api-error'
import { createOnce } from '@/api/create-once'
import {
  createDealerVehicle,
  fetchDealerVehicle,
  updateDealerVehicle,
  VIN_TAKEN_CODE,
} from '@/api/dealer-vehicles'
import { useActions } from '@/composables/actions/use-actions'
import { useLeavePage } from '@/composables/actions/use-leave-page'
import { isUnsaved, sendVersion } from '@/composables/forms/form-versions'
import { saveChanges } from '@/composables/forms/keep-newer'
import { useDoubts } from '@/composables/forms/use-doubts'
import { useFormOwner } from '@/composables/forms/use-form-owner'
import { useScrollTarget } from '@/composables/navigation/use-scroll-target'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { onBackPress, onPageUnload } from '@/platform/pages/page-hooks'
import { holdStrayTap, useStrayTap } from '@/platform/use-stray-tap'
import {
  deleteLicencePhoto,
  emptyLicenceDraft,
  licenceDraft,
  licenceSubmitValue,
  removedLicence,
} from './licence-draft'
import { listingDoubts } from './listing-doubts'
import { storedListing } from './listing-values'
import { LISTING_MERGES, LISTING_UNITS, withOneCover } from './merge-listing'
import { PUBLISH_STEPS, shownField } from './publish-fields'
import { buildPublishPayload, type WholeForm } from './publish-payload'
import { firstIncompleteStep, missingFieldsOfStep, missingMessage } from './required-fields'
import { publishCellId, usePublishCells } from './use-publish-cells'
import { usePublishForm } from './use-publish-form'

const BACK_DELAY_MS = 1200

/**
 * Leads a merchant through the steps of a listing, and sends it.
 *
 * @param id of the listing to change, 0 for a new one
 */
export function useVehiclePublish(id: number) {
  const form = usePublishForm(id)
  const cells = usePublishCells(form)
  const stepIndex = ref(0)
  const { scrollTarget, scrollToId } = useScrollTarget()

  /** What each step still needs. */
  const missing = computed(() =>
    PUBLISH_STEPS.map((_, step) => missingFieldsOfStep(step, form.snapshot.value)),
  )

  // Without a step it leads to the first one, which is what showWrongVin and the doubts rely on.
  function showField(field: string, step = 0): void {
    stepIndex.value = step
    void scrollToId(publishCellId(field))
  }

  /** True when a step needs nothing more; else the merchant is told and led there. */
  function isComplete(step: number): boolean {
    // Only the first missing field is named; the next one has its turn when the merchant tries
    // again.
    const key = missing.value[step]![0]
    if (!key) return true
    const field = shownField(key)
    showField(field, step)
    return cells.problems.refuse(missingMessage(key, form.snapshot.value), field)
  }

  const listing = () =>
    buildPublishPayload(form.snapshot.value, licenceSubmitValue(licenceDraft.value.photo))

  // The id is a parameter because createOnce is handed this function too, and for a new listing
  // the outer id is 0.
  const saveListing = (id: number, listing: WholeForm, versions: WholeForm[]) =>
    saveChanges(listing, {
      versions,
      units: LISTING_UNITS,
      merges: LISTING_MERGES,
      // Needs a loaded record: the stored listing is put into the form's shape with the dictionary
      // that came with it.
      async read() {
        const { dictionary } = form.loader.record.value!.options
        return storedListing(await fetchDealerVehicle(id), dictionary)
      },
      update: (merged) => updateDealerVehicle(id, withOneCover(merged, listing)),
    })
  const publishOnce = createOnce(createDealerVehicle, saveListing)

  const send = () =>
    id > 0
      ? saveListing(id, listing(), form.versions)
      : sendVersion(listing(), form.versions, publishOnce)

  function showWrongVin(): void {
    showField('vin')
    cells.problems.wrongField.value = 'vin'
  }

  /** A photo of the licence that was added and removed again is no change, unless a save without an answer has sent it. */
  function isChanged(): boolean {
    // An empty licence becomes undefined here only if neither the draft nor a version ever had
    // one. Otherwise the empty value stays, so that a removal can still count as a change.
    const typed = listing()
    const hasHadLicence =
      licenceDraft.value.photo.existing || form.versions.some((sent) => sent.drivingLicenceUrl)
    if (!hasHadLicence) typed.drivingLicenceUrl ||= undefined
    return isUnsaved(typed, form.versions)
  }
  useFormOwner({
    load: form.loader.load,
    // A picture whose status is not "done" counts as unsaved too, even if the rest of the form is
    // unchanged.
    isUnsaved: () => isChanged() || form.media.images.value.some(({ status }) => status !== 'done'),
  })
  const leavePage = useLeavePage()
  const { busy: submitting, submit } = useActions({
    async submit() {
      // A negative index means that no step lacks anything. Otherwise isComplete shows the field
      // and refuses, so the doubts are raised only about a listing that is filled in.
      const incomplete = firstIncompleteStep(form.snapshot.value)
      if (incomplete >= 0) return isComplete(incomplete)
      if (asksAbout('submit')) return false
      // The failure is thrown on after the VIN is marked, or else the toast of success and the
      // leaving of the page would follow.
      await send().catch((failure: unknown) => {
        if (apiErrorCode(failure) === VIN_TAKEN_CODE) showWrongVin()
        throw failure
      })
      showToast(translate(id > 0 ? 'merchantPublish.saveOk' : 'merchantPublish.publishOk'))
      await leavePage(BACK_DELAY_MS)
    },
  })

  const { asksAbout, question: doubtQuestion } = useDoubts({
    // A new listing has no stored version to be held against, so undefined goes in its place.
    doubts: () => listingDoubts(listing(), id > 0 ? form.versions[0] : undefined),
    goOn: onBarAction,
    leadTo(field) {
      showField(field)
      cells.problems.focusField(field)
    },
  })

  const isStrayTap = useStrayTap(stepIndex)
  function goTo(step: number): void {
    stepIndex.value = step
    holdStrayTap()
  }

  // The last key that got through, whatever came of it. After "next" has led to the last step, a
  // "submit" differs from it and has to pass isStrayTap, while a second "next" does not.
  let lastAction = ''
  function onBarAction(key: string): void {
    // "Next" may follow "Next", but not "Save" in its place.
    if (submitting.value || (key !== lastAction && isStrayTap())) return
    // Noted before the action runs: when a doubt is answered and goOn comes back with the same
    // key, it is not taken for a stray tap.
    lastAction = key
    if (key === 'submit') void submit()
    else if (key === 'prev') goTo(stepIndex.value - 1)
    else if (isComplete(stepIndex.value) && !asksAbout(key)) goTo(stepIndex.value + 1)
  }

  // Leaving from a later step would lose what the steps before it hold.
  onBackPress(() => {
    // On the first step the press is left to the platform. On later ones it is used up here, even
    // during a submit, when the step stays as it is.
    if (stepIndex.value === 0) return false
    if (!submitting.value) stepIndex.value--
    return true
  })

  // The pages that read a licence hand its VIN over.
  watch(
    () => form.loader.record.value && licenceDraft.value.summary,
    (summary) => {
      // The watched value is empty until the record is there, so a VIN that is handed over early
      // waits and is not overwritten by the loading.
      if (!summary?.vin) return
      // Typed in before the decoding starts, as decode is given no VIN of its own.
      form.type('vin', summary.vin)
      void cells.decode()
    },
  )
  // The draft is shared with other pages and outlives this one, so without the reset the next
  // listing would begin with this licence.
  onPageUnload(() => (licenceDraft.value = emptyLicenceDraft()))

  return {
    form,
    cells,
    stepIndex,
    missing,
    scrollTarget,
    submitting,
    onBarAction,

    doubtQuestion,

    removeLicence(): void {
      // The new draft has no summary, so the watcher above finds no VIN and the one in the form
      // stays.
      const { photo } = licenceDraft.value
      deleteLicencePhoto(photo.newKey)
      licenceDraft.value = { photo: removedLicence(photo) }
      showToast(translate('merchantLicence.removed'))
    },
  }
}

export type VehiclePublish = ReturnType<typeof useVehiclePublish>

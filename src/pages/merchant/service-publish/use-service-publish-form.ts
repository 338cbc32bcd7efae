/*
 * Keeps the form of a dealer's service, fills it from the stored record and saves it. The loader
 * brings the categories and, for a change, the product; the first record that arrives fills the
 * form, the pictures and the first of the versions. From then on the versions tell whether
 * anything is unsaved, and a save merges against them. A submit goes out only when serviceProblem
 * finds nothing and no picture is uploading or has failed.
 */
import { reactive, watch } from 'vue'
import { createOnce } from '@/api/create-once'
import { isSameFile } from '@/api/object-address'
import {
  createServiceProduct,
  updateServiceProduct,
  type ServiceProductRequest,
} from '@/api/service-products'
import { useActions } from '@/composables/actions/use-actions'
import { useLeavePage } from '@/composables/actions/use-leave-page'
import { isUnsaved, sendVersion } from '@/composables/forms/form-versions'
import { keepNewerParts, saveChanges } from '@/composables/forms/keep-newer'
import { useFormOwner } from '@/composables/forms/use-form-owner'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { useKeyboardRoom } from '@/composables/forms/use-keyboard-room'
import { useMediaUploader } from '@/composables/forms/use-media-upload'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { useScrollTarget } from '@/composables/navigation/use-scroll-target'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { shrinkPhoto } from '@/utils/shrink-picture'
import { findService } from './find-service'
import { loadServiceCategories } from './service-categories'
import {
  buildServicePayload,
  emptyServiceForm,
  serviceFormOf,
  servicePictures,
  serviceProblem,
  storedService,
  wrongFigure,
} from './service-payload'

export const MAX_SERVICE_IMAGES = 9
const BACK_DELAY_MS = 600

/** The id of the element that holds the category. */
export const SERVICE_CATEGORY_ID = 'service-category'

/**
 * The form of a service that a dealer sells.
 *
 * @param id of the service to change, 0 for a new one
 */
export function useServicePublishForm(id: number) {
  // Filled in place later on, so that whoever holds this object sees the stored values.
  const form = reactive(emptyServiceForm())
  const media = useMediaUploader({
    maxImages: MAX_SERVICE_IMAGES,
    maxMegabytes: 10,
    tooLargeText: 'merchantServicePublish.uploadTooLarge',
    fullText: 'merchantServicePublish.imageLimit',
    drawable: true,
    prepare: shrinkPhoto,
  })
  const problems = useFormProblems({
    'merchantServicePublish.errTitle': 'title',
    'merchantServicePublish.errPrice': 'price',
    // A getter, because the field to mark depends on what is typed at that moment: the price if it
    // is no figure, else the sort order.
    get 'common.errFigure'() {
      return wrongFigure(form) ?? ''
    },
  })

  const { scrollTarget, scrollToId } = useScrollTarget()

  const loader = useRecordLoader(
    async () => {
      // A new service has nothing to look for, so only its categories are loaded.
      const [categories, product] = await Promise.all([
        loadServiceCategories(),
        id > 0 ? findService(id) : undefined,
      ])
      // A service that is not in the merchant's list gives no record at all, rather than an empty
      // form that could be saved over it.
      return id > 0 && !product ? undefined : { categories, product }
    },
    { reloadOn: [currentLocale] },
  )
  /** The service as it was when the form was opened, then as it was sent. */
  const versions: ServiceProductRequest[] = [buildServicePayload(form, [])]
  // Runs in the same turn in which the record is set, so nobody sees the record with a form that
  // is still empty. It is not immediate, and so stopFilling is assigned before the callback uses
  // it.
  const stopFilling = watch(
    loader.record,
    (loaded) => {
      if (!loaded) return
      // In another language the record is read anew, and what was typed stays.
      stopFilling()
      // For a new service the empty payload stays as the first version.
      if (!loaded.product) return
      // Replaced within the array, since the check for unsaved work and the saving hold on to the
      // same one.
      versions.splice(0, 1, storedService(loaded.product))
      Object.assign(form, serviceFormOf(loaded.product))
      media.prefill(servicePictures(loaded.product).map((key) => ({ key, url: key })))
    },
    { flush: 'sync' },
  )

  const saveService = (
    id: number,
    payload: ServiceProductRequest,
    versions: ServiceProductRequest[],
  ) =>
    saveChanges(payload, {
      versions,
      merges: {
        // Pictures are matched with isSameFile instead of by their plain text.
        images: (stored, versions) => keepNewerParts(stored, versions, isSameFile),
      },
      // Brought into the shape of a payload, so that the stored service can be compared with the
      // versions field by field.
      async read() {
        const product = await findService(id)
        return product && storedService(product)
      },
      // The cover is taken anew from the merged pictures: merged on its own, it could differ from
      // the first of them.
      update: (merged) =>
        updateServiceProduct(id, { ...merged, coverImage: merged.images[0] ?? '' }),
    })
  const publishOnce = createOnce(createServiceProduct, saveService)

  const payload = () => buildServicePayload(form, media.keys())
  const { leave } = useFormOwner({
    load: loader.load,
    // A picture that is uploading or has failed counts as unsaved, whatever the payload says.
    isUnsaved: () => isUnsaved(payload(), versions) || media.uploading.value || media.failed.value,
  })
  const leavePage = useLeavePage()
  const { busy: submitting, submit } = useActions({
    async submit() {
      const problem = serviceProblem(form)
      // The others come into sight with the keyboard.
      if (problem === 'merchantServicePublish.errCategory') void scrollToId(SERVICE_CATEGORY_ID)
      if (problem) return problems.refuse(problem)
      if (media.uploading.value || media.failed.value)
        return problems.refuse('merchantServicePublish.errImages')
      // The brackets make the await cover both ways of saving. Without them only the id would be
      // awaited, and the toast would come before the answer.
      await (id > 0
        ? saveService(id, payload(), versions)
        : sendVersion(payload(), versions, publishOnce))
      showToast(
        translate(
          id > 0 ? 'merchantServicePublish.savedEdit' : 'merchantServicePublish.savedCreate',
        ),
      )
      await leavePage(BACK_DELAY_MS)
    },
  })

  return {
    form,
    media,
    problems,
    loader,
    scrollTarget,
    submitting,
    submit,
    leave,
    ...useKeyboardRoom(),
  }
}

export type ServicePublish = ReturnType<typeof useServicePublishForm>

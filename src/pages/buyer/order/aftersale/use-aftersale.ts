/*
 * Holds the form with which a buyer asks for help with an order: the order itself, a description
 * and up to five pictures. Submitting checks the text, uploads the pictures that have no key yet,
 * sends the dispute with the keys and leaves the page once that has succeeded. An uploaded key is
 * kept in the picture list, so a new try goes on where the last one stopped. That list is a
 * shallow ref, so each change puts a new array in its place; a change inside the array would go
 * unnoticed.
 */
import { computed, ref, shallowRef } from 'vue'
import { mayPass } from '@/api/api-error'
import { uploadOssFile } from '@/api/object-storage'
import { fetchBuyerOrder, openOrderDispute } from '@/api/orders'
import { sendOnce } from '@/api/send-once'
import { awaitsBuyer } from '@/components/order-detail/delivery'
import { useActions } from '@/composables/actions/use-actions'
import { useLeavePage } from '@/composables/actions/use-leave-page'
import { recordBreadcrumb } from '@/composables/app-log/breadcrumbs'
import { useFormExit } from '@/composables/forms/use-form-exit'
import { onNextUser } from '@/composables/forms/on-next-user'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { tellWaiting } from '@/composables/loading/tell-waiting'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { chooseImages } from '@/utils/choose-images'

const MOST_IMAGES = 5

/** A picture that shows what is wrong. */
interface AftersaleImage {
  path: string
  /** "" until it is uploaded. */
  key: string
}

/** The buyer of an order that has come, or should have, asks for help with it. */
export function useAftersale(orderId: number) {
  const order = useRecordLoader(
    async () => {
      // An id that is not above 0 makes no request, and an answer without an order number counts
      // as no order.
      const found = orderId > 0 ? await fetchBuyerOrder(orderId) : undefined
      return found?.orderNo ? found : undefined
    },
    { needs: 'user', reloadOn: [currentLocale] },
  )
  const disputeAllowed = computed(() => !!order.record.value && awaitsBuyer(order.record.value))

  const desc = ref('')
  const images = shallowRef<readonly AftersaleImage[]>([])
  const canAddImage = computed(() => images.value.length < MOST_IMAGES)

  onNextUser(() => {
    desc.value = ''
    images.value = []
  })

  async function addImages(): Promise<void> {
    recordBreadcrumb('tap:pick_image')
    // Worked out twice, before and after the choice, since the list may change meanwhile and more
    // paths may come back than were asked for. With three pictures it asks for 2 and takes at most
    // 2.
    const room = () => MOST_IMAGES - images.value.length
    const { paths } = await chooseImages({ count: room(), drawable: true })
    const added = paths.slice(0, room()).map((path) => ({ path, key: '' }))
    images.value = [...images.value, ...added]
  }

  function removeImage(index: number): void {
    images.value = images.value.filter((_, at) => at !== index)
  }

  /** What has been uploaded stays so when the rest fails. */
  async function uploadImages(): Promise<string[]> {
    // The loop walks the array as it stood at the start, so the replacements below do not disturb
    // it. Uploads go one after another, and a failure ends the loop with the earlier keys already
    // stored.
    for (const { path, key } of images.value) {
      if (key) continue
      const uploaded = { path, key: (await uploadOssFile(path)).key }
      // Stored at once, and found by path rather than by position, because a picture may be taken
      // out during the upload.
      images.value = images.value.map((each) => (each.path === path ? uploaded : each))
    }
    // Read from the current list, so that a picture taken out meanwhile is not sent.
    return images.value.map(({ key }) => key)
  }

  useFormExit(() => desc.value.trim() !== '' || images.value.length > 0)
  // Made once for the form and not in submit, so that repeated tries go through the same sender.
  const openDispute = sendOnce(openOrderDispute)
  const leavePage = useLeavePage()
  const { refuse } = useFormProblems()
  const { busy, submit } = useActions({
    async submit() {
      const text = desc.value.trim()
      // Comes before the upload, so that nothing is sent for a form without a text.
      if (!text) return refuse('buyerOrderAftersale.descRequired')
      const imageKeys = await tellWaiting(uploadImages())
      const sent = openDispute(orderId, { description: text, imageKeys })
      const { isEarlier } = await sent.catch((failure) => {
        // The order may be completed by now, or the request made on another phone. Without an answer the form stays: the
        // next try tells what has come through.
        if (!mayPass(failure)) void order.refresh()
        // Thrown on, so that neither the message of success nor leaving the page follows a
        // failure.
        throw failure
      })
      showToast(translate(isEarlier ? 'common.earlierSent' : 'buyerOrderAftersale.submitted'))
      await leavePage()
    },
  })

  return {
    order,
    disputeAllowed,
    desc,
    busy,
    submit,
    images,
    canAddImage,
    addImages,
    removeImage,
  }
}

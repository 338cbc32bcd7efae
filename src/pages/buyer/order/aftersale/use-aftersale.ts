import { computed, ref, shallowRef } from 'vue'
import { uploadOssFile } from '@/api/object-storage'
import { ORDER_STATUS_DELIVERED } from '@/api/order-status'
import { fetchBuyerOrder, openOrderDispute } from '@/api/orders'
import { sendOnce } from '@/api/send-once'
import { useActions } from '@/composables/actions/use-actions'
import { useLeavePage } from '@/composables/actions/use-leave-page'
import { recordBreadcrumb } from '@/composables/app-log/breadcrumbs'
import { onNextUser } from '@/composables/forms/on-next-user'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { tellWaiting } from '@/composables/loading/tell-waiting'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { chooseImages } from '@/utils/choose-images'

const MOST_PICTURES = 5

/** A picture that shows what is wrong. */
interface AftersaleImage {
  path: string
  /** "" until it is uploaded. */
  key: string
}

/** The buyer of a delivered order asks for help with it. */
export function useAftersale(orderId: number) {
  const order = useRecordLoader(
    async () => {
      const found = orderId > 0 ? await fetchBuyerOrder(orderId) : undefined
      return found?.orderNo ? found : undefined
    },
    { needs: 'user', reloadOn: [currentLocale] },
  )
  const canAsk = computed(() => order.record.value?.status === ORDER_STATUS_DELIVERED)

  const description = ref('')
  const pictures = shallowRef<readonly AftersaleImage[]>([])
  const canAdd = computed(() => pictures.value.length < MOST_PICTURES)

  onNextUser(() => {
    description.value = ''
    pictures.value = []
  })

  async function addPictures(): Promise<void> {
    recordBreadcrumb('tap:pick_image')
    const room = () => MOST_PICTURES - pictures.value.length
    const { paths } = await chooseImages({ count: room(), drawable: true })
    const added = paths.slice(0, room()).map((path) => ({ path, key: '' }))
    pictures.value = [...pictures.value, ...added]
  }

  function removePicture(index: number): void {
    pictures.value = pictures.value.filter((_, at) => at !== index)
  }

  /** What has been uploaded stays so when the rest fails. */
  async function uploadPictures(): Promise<string[]> {
    for (const { path, key } of pictures.value) {
      if (key) continue
      const uploaded = { path, key: (await uploadOssFile(path)).key }
      pictures.value = pictures.value.map((each) => (each.path === path ? uploaded : each))
    }
    return pictures.value.map(({ key }) => key)
  }

  const openDispute = sendOnce(openOrderDispute)
  const leavePage = useLeavePage()
  const { refuse } = useFormProblems()
  const { busy, submit } = useActions({
    async submit() {
      const text = description.value.trim()
      if (!text) return refuse('buyerOrderAftersale.descRequired')
      const imageKeys = await tellWaiting(uploadPictures())
      await openDispute(orderId, { description: text, imageKeys }).catch((failure) => {
        // The order may be completed by now, or the request made on another phone.
        void order.refresh()
        throw failure
      })
      showToast(translate('buyerOrderAftersale.submitted'))
      await leavePage()
    },
  })

  return {
    order,
    canAsk,
    description,
    busy,
    submit,
    pictures,
    canAdd,
    addPictures,
    removePicture,
  }
}

import { computed, reactive, shallowRef, watch } from 'vue'
import { uploadOssFile } from '@/api/object-storage'
import { fetchPaymentOrder, submitPaymentProof, type PaymentOrder } from '@/api/payments'
import { getSessionId } from '@/api/tokens'
import { useActions } from '@/composables/actions/use-actions'
import { tellWaiting } from '@/composables/loading/tell-waiting'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { chooseImages } from '@/utils/choose-images'
import {
  PAYMENT_CONFIRMATION_MANUAL,
  paymentMethodConfirmation,
} from '../payment-methods/payment-methods'
import { buildProofUploadView, MOST_RECEIPTS, receiptCountText } from './proof-upload-view'

/** While a payment is in one of these, it takes receipts. */
export const PROOF_UPLOAD_STATUSES: readonly string[] = ['PENDING', 'REJECTED', 'REVIEW']

export const takesReceipts = ({ channel, status }: PaymentOrder): boolean =>
  paymentMethodConfirmation(channel) === PAYMENT_CONFIRMATION_MANUAL &&
  PROOF_UPLOAD_STATUSES.includes(status)

const sumOf = (payment?: PaymentOrder | null) => `${payment?.amount} ${payment?.currency}`

/**
 * The receipts with which a buyer proves a transfer: pictures are picked first and sent together. What was picked for
 * one payment never goes to another.
 *
 * `const receipts = useProofUpload(() => order.value?.paymentOrder, reload)` with `<proof-upload v-bind="receipts" />`
 *
 * @param reload reads the payment anew, also after an attempt that failed; false when it did not come
 */
export function useProofUpload(
  payment: () => PaymentOrder | null | undefined,
  reload: () => Promise<unknown>,
) {
  const paymentId = () => payment()?.id ?? 0
  const pendingPaths = shallowRef<readonly string[]>([])
  /** What was asked for when the receipts were picked: the seller may change it since, also before the buyer's eyes. */
  let provenSum = ''
  watch(paymentId, () => (pendingPaths.value = []), { flush: 'sync' })

  const view = computed(() => {
    const shown = payment()
    return buildProofUploadView(
      shown?.proofFiles ?? [],
      pendingPaths.value,
      !!shown && takesReceipts(shown),
    )
  })
  const room = () =>
    view.value.canAdd ? MOST_RECEIPTS - view.value.urls.length - pendingPaths.value.length : 0

  /** False when the seller has changed the price, which is then told and shown. */
  async function isStillAsked(sum: string, id: number): Promise<boolean> {
    if (sumOf(await fetchPaymentOrder(id)) === sum) return true
    await reload()
    if (paymentId() === id) provenSum = sumOf(payment())
    showToast(translate('buyerOrderDown.priceChanged'))
    return false
  }

  async function send(id: number) {
    const paths = pendingPaths.value
    const sum = provenSum
    const session = getSessionId()
    if (id <= 0 || paths.length === 0 || !(await isStillAsked(sum, id))) return false
    let sentCount = 0
    let kept: readonly string[] = []
    try {
      const files: string[] = []
      for (const path of paths) {
        files.push((await uploadOssFile(path)).key)
        // Whoever signs in meanwhile has no part in this payment.
        if (getSessionId() !== session) return false
      }
      // On a slow line they take their time, in which the price may change.
      if (!(await isStillAsked(sum, id))) {
        kept = paths
        return false
      }
      await submitPaymentProof(id, { files })
      sentCount = files.length
    } finally {
      if (paymentId() === id) pendingPaths.value = kept
      const isShown = (await reload()) !== false
      if (sentCount > 0 && !isShown) showToast(receiptCountText(sentCount, 0, true))
    }
  }

  const { isBusy, submit } = useActions(
    { submit: (id: number) => tellWaiting(send(id)) },
    { keyOf: (id) => id },
  )
  const submitting = computed(() => isBusy(paymentId()))

  async function pick(): Promise<void> {
    const id = paymentId()
    if (submitting.value || room() <= 0) return
    if (pendingPaths.value.length === 0) provenSum = sumOf(payment())
    const { paths } = await chooseImages({ count: room(), drawable: true })
    // While the picker was open, another payment may have come, or this one may take fewer by now.
    if (paymentId() !== id || submitting.value) return
    pendingPaths.value = [...pendingPaths.value, ...paths.slice(0, room())]
  }

  function remove(index: number): void {
    pendingPaths.value = pendingPaths.value.filter((_, at) => at !== index)
  }

  return reactive({
    view,
    submitting,
    onPick: pick,
    onRemove: remove,
    onSubmit: () => submit(paymentId()),
  })
}

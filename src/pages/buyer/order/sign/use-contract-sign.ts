import { computed, ref } from 'vue'
import { isNetworkError } from '@/api/api-error'
import { signBuyerContract, type OrderDocumentType } from '@/api/contracts'
import { ORDER_ROLE_BUYER } from '@/api/order-status'
import { fetchBuyerOrder } from '@/api/orders'
import { buyerContractPreviewUrl } from '@/components/contract-sheet/contract-adapter'
import { buildOrderDocRows } from '@/components/contract-sheet/contract-rows'
import { openPdfDocument } from '@/components/contract-sheet/open-pdf'
import { loadOrderDocRows } from '@/components/contract-sheet/order-documents'
import { useActions } from '@/composables/actions/use-actions'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { tellWaiting } from '@/composables/loading/tell-waiting'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'

/** The documents of an order that its buyer signs by hand. */
export function useContractSign(orderId: number) {
  async function read() {
    if (orderId <= 0) return undefined
    const [order, documents] = await Promise.all([
      fetchBuyerOrder(orderId),
      loadOrderDocRows(orderId),
    ])
    return order.orderNo ? { order, documents } : undefined
  }
  const loader = useRecordLoader(read, { needs: 'user', reloadOn: [currentLocale] })
  const rows = computed(() =>
    buildOrderDocRows(loader.record.value?.documents ?? [], false, ORDER_ROLE_BUYER),
  )

  type Signing = Awaited<ReturnType<typeof read>>
  const documentIn = (signing: Signing, type: OrderDocumentType) =>
    signing?.documents.find(({ documentType }) => documentType === type)
  /** What one agrees to with a signature: each edition of a document has a number of its own. */
  const termsOf = (signing: Signing, type: OrderDocumentType) =>
    [signing?.order.amount, documentIn(signing, type)?.contractNo].join()

  /** What the user has picked; "" before that and after each signature. */
  const picked = ref<OrderDocumentType | ''>('')
  const pending = computed(() =>
    rows.value.filter(({ canUpload, status }) => canUpload && status === 'unsigned'),
  )
  const isPicked = ({ documentType }: { documentType: OrderDocumentType }) =>
    documentType === picked.value
  /** The one that a signature goes to: of the dealer's there is nothing to sign. */
  const toSign = computed(() => pending.value.find(isPicked) ?? pending.value[0])
  /** The one in sight. */
  const active = computed(() => rows.value.find(isPicked) ?? toSign.value)

  /** Signs a document; false when it is no longer the one in sight, since the dealer may have changed the price. */
  async function signAsSeen(documentType: OrderDocumentType, signatureImage: string) {
    const termsInSight = termsOf(loader.record.value, documentType)
    const signing = await read()
    if (termsOf(signing, documentType) !== termsInSight) return false
    // An earlier signature may have come through without an answer.
    if (documentIn(signing, documentType)?.status !== 'signed')
      await signBuyerContract(orderId, { documentType, signatureImage })
    return true
  }

  const { refuse } = useFormProblems()
  const { busy: signing, sign } = useActions({
    async sign(signatureImage: string) {
      if (!signatureImage) return refuse('buyerOrderSign.signEmpty')
      if (!toSign.value) return false
      const signed = tellWaiting(signAsSeen(toSign.value.documentType, signatureImage))
      const isSigned = await signed.catch((failure) => {
        // The dealer may have cancelled. Without an answer the page stays: the next try is for the same document.
        if (!isNetworkError(failure)) void loader.refresh()
        throw failure
      })
      if (!isSigned) {
        await loader.refresh()
        return refuse('buyerOrderSign.changed')
      }
      picked.value = ''
      showToast(translate('buyerOrderSign.signOk'))
      await loader.refresh()
    },
  })

  const { busy: opening, openOriginal } = useActions({
    async openOriginal() {
      if (!active.value) return false
      const { documentType, contractNo, typeText } = active.value
      const address = await buyerContractPreviewUrl(orderId, documentType)
      const failText = translate('buyerOrderContract.openFail')
      return openPdfDocument(address, contractNo || typeText, failText)
    },
  })

  return { loader, rows, picked, toSign, active, signing, sign, opening, openOriginal }
}

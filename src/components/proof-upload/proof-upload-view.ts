import { translate } from '@/locale/locale'

/** How many receipts a payment takes, those that are sent included. */
export const MOST_RECEIPTS = 5

/** The receipts of a payment, and what can be done about them now. Empty texts are not shown. */
export interface ProofUploadView {
  /** The receipts that were sent, as the record holds them. */
  urls: readonly string[]
  /** Local pictures that are picked and still to be sent. */
  pendingPaths: readonly string[]
  countText: string
  /** All that was picked has been sent. */
  countOk: boolean
  canAdd: boolean
  uploadText: string
  submitText: string
}

export function receiptCountText(
  sentCount: number,
  pendingCount: number,
  mayUpload: boolean,
): string {
  if (pendingCount > 0)
    return translate('buyerOrderPayment.receiptPicked', [pendingCount, MOST_RECEIPTS])
  // Those of a payment that is through or void wait for nothing any more.
  if (!mayUpload) return ''
  if (sentCount > 0) return translate('buyerOrderPayment.receiptSubmitted', [sentCount])
  return translate('buyerOrderPayment.receiptEmpty', [MOST_RECEIPTS])
}

export function buildProofUploadView(
  urls: readonly string[],
  pendingPaths: readonly string[],
  mayUpload: boolean,
): ProofUploadView {
  const canAdd = mayUpload && urls.length + pendingPaths.length < MOST_RECEIPTS
  const uploadKey =
    urls.length > 0 ? 'buyerOrderPayment.receiptReupload' : 'buyerOrderPayment.receiptUpload'
  return {
    urls,
    pendingPaths,
    countText: receiptCountText(urls.length, pendingPaths.length, mayUpload),
    countOk: urls.length > 0 && pendingPaths.length === 0,
    canAdd,
    uploadText: canAdd ? translate(uploadKey) : '',
    submitText:
      mayUpload && pendingPaths.length > 0 ? translate('buyerOrderPayment.receiptSubmit') : '',
  }
}

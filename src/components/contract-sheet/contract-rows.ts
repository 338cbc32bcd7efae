import type { OrderDocumentStatus, OrderDocumentType } from '@/api/contracts'
import { ORDER_ROLE_MERCHANT, type OrderRole } from '@/api/order-status'
import {
  ORDER_TONE_CLOSED,
  ORDER_TONE_TODO,
  type OrderTone,
} from '@/components/order-card/order-status-view'
import { translate, type MessageKey } from '@/locale/locale'
import {
  DOC_TYPE_CONTRACT,
  DOC_TYPE_DEALER_CONTRACT,
  DOC_TYPE_INVOICE,
  isDocSigned,
  type OrderDocument,
} from './order-documents'

/** Documents of other types are shown nowhere. */
const TYPE_LABEL_KEYS: Readonly<Record<string, MessageKey>> = {
  [DOC_TYPE_CONTRACT]: 'buyerOrderDetail.docContract',
  [DOC_TYPE_INVOICE]: 'buyerOrderDetail.docInvoice',
  [DOC_TYPE_DEALER_CONTRACT]: 'buyerOrderDetail.docDealerContract',
}

const STATUS_LABEL_KEYS: Readonly<Partial<Record<OrderDocumentStatus, MessageKey>>> = {
  unsigned: 'buyerOrderDetail.docUnsigned',
  uploaded: 'buyerOrderDetail.docUploaded',
  signed: 'buyerOrderDetail.docSigned',
  voided: 'buyerOrderDetail.docVoided',
}

/** What a document is called; "" for a type that is not shown. */
export const docTypeLabelKey = (type: OrderDocumentType): MessageKey | '' =>
  TYPE_LABEL_KEYS[type] ?? ''

export const isBuyerDocType = (type: OrderDocumentType): boolean =>
  type === DOC_TYPE_CONTRACT || type === DOC_TYPE_INVOICE

export const isDealerDocType = (type: OrderDocumentType): boolean =>
  type === DOC_TYPE_DEALER_CONTRACT

/** Whether it is for this side to read and to sign. */
export const isOwnDocType = (type: OrderDocumentType, role: OrderRole): boolean =>
  role === ORDER_ROLE_MERCHANT ? isDealerDocType(type) : isBuyerDocType(type)

export const docStatusTone = (status: OrderDocumentStatus): OrderTone =>
  status === 'signed' || status === 'voided' ? ORDER_TONE_CLOSED : ORDER_TONE_TODO

/** A copy that was handed in can be replaced until the platform has sealed it. */
const isOpenStatus = (status: OrderDocumentStatus) => status === 'unsigned' || status === 'uploaded'

/** A document as the side that looks at it has to do with it. */
export interface ContractDocRow extends Pick<
  OrderDocument,
  'documentType' | 'contractNo' | 'status' | 'uploadedFileUrl'
> {
  typeText: string
  /** "" for a status that this version does not know. */
  statusText: string
  tone: OrderTone
  canOpen: boolean
  canUpload: boolean
}

function shownDocs(documents: readonly OrderDocument[], onlyOwn: boolean, role: OrderRole) {
  return documents.filter(
    ({ documentType }) =>
      docTypeLabelKey(documentType) && (!onlyOwn || isOwnDocType(documentType, role)),
  )
}

export function buildOrderDocRows(
  documents: readonly OrderDocument[],
  onlyOwn: boolean,
  role: OrderRole,
): ContractDocRow[] {
  return shownDocs(documents, onlyOwn, role).map((document) => {
    const { documentType, contractNo, status, uploadedFileUrl } = document
    const isOwn = isOwnDocType(documentType, role)
    const statusKey = STATUS_LABEL_KEYS[status]
    return {
      documentType,
      contractNo,
      status,
      uploadedFileUrl,
      typeText: translate(docTypeLabelKey(documentType)),
      statusText: statusKey ? translate(statusKey) : '',
      tone: docStatusTone(status),
      canOpen: isOwn,
      canUpload: isOwn && isOpenStatus(status),
    }
  })
}

/** How many are signed, where a copy that was handed in counts; "" when there are none, or when they are void. */
export function orderDocSignedText(
  documents: readonly OrderDocument[],
  onlyOwn: boolean,
  role: OrderRole,
): string {
  const shown = shownDocs(documents, onlyOwn, role).filter(({ status }) => status !== 'voided')
  if (shown.length === 0) return ''
  const done = shown.filter(({ status }) => status === 'signed' || status === 'uploaded')
  return translate('buyerOrderDetail.docSignedCount', [done.length, shown.length])
}

/** Who still has to sign; nothing is known of it before the documents are drawn up. */
export function summarizeOrderDocs(documents: readonly OrderDocument[]) {
  const unsigned = documents.filter(({ status }) => status === 'unsigned')
  return {
    hasDocs: documents.length > 0,
    buyerUnsigned: unsigned.some(({ documentType }) => isBuyerDocType(documentType)),
    dealerUnsigned: unsigned.some(({ documentType }) => isDealerDocType(documentType)),
    anySigned: documents.some(({ status }) => isDocSigned(status)),
  }
}

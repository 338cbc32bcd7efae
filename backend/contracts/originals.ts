import type { ContractPreviewResult, OrderDocumentType } from '../../src/api/contracts'
import { notFound } from '../core/failures'
import type { Call } from '../core/route'
import { keepFile } from '../files/store'
import type { Order } from '../orders/order'
import { documentsOf, SIGNED_BY, type Side } from './documents'
import { pdfFile } from './pdf-file'

/** The PDF of a document, for the party that signs it. It is made when it is first asked for. */
export function openOriginal(
  call: Call,
  order: Order,
  type: OrderDocumentType,
  side: Side,
): ContractPreviewResult {
  const document = documentsOf(call, order.id).find((each) => each.type === type)
  if (!document || SIGNED_BY[type] !== side) throw notFound()
  if (document.originalKey) return { fileKey: document.originalKey }
  const { key: originalKey } = keepFile(call, 0, pdfFile(call, order, document))
  call.db.update('orderDocuments', document.id, { originalKey })
  return { fileKey: originalKey }
}

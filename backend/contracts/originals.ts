import type { ContractPreviewResult, OrderDocumentType } from '../../src/api/contracts'
import { notFound } from '../core/failures'
import type { Call } from '../core/route'
import { saveFile } from '../files/store'
import type { Order } from '../orders/order'
import { documentsOf, SIGNED_BY, type Side } from './documents'
import { pdfFile } from './pdf-file'

/** The PDF of a document, for the party that signs it. It is made when it is first asked for. */
export async function openOriginal(
  call: Call,
  order: Order,
  type: OrderDocumentType,
  side: Side,
): Promise<ContractPreviewResult> {
  const document = documentsOf(call, order.id).find((each) => each.type === type)
  if (!document || SIGNED_BY[type] !== side) throw notFound()
  if (document.fileKey) return { fileKey: document.fileKey }
  const { key } = await saveFile(call, 0, pdfFile(call, order, document))
  // Signed or drawn up anew meanwhile, the next reader gets another one.
  call.db.run(
    `update orderDocuments set fileKey = :key
     where id = :id and edition = :edition and status = :status and signature = :signature`,
    { ...document, key },
  )
  return { fileKey: key }
}

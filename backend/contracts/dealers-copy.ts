import type { Backend } from '../core/backend'
import { keepFile, type StoredFile } from '../files/store'
import { findOrder, type Order } from '../orders/order'
import { documentsOf, type OrderDocument } from './documents'
import { pdfFile } from './pdf-file'
import { drawSignature } from './signature'

/** What a simulated dealer hands in: his contract as it was drawn up, with his signature and the seal of his firm. */
export function drawDealersCopy(
  backend: Backend,
  order: Order,
  document: OrderDocument,
  userId: number,
): StoredFile {
  const marks = { signature: drawSignature(userId), sealOf: document.facts.dealer.name.zh }
  const copy = pdfFile(backend, order, document, [marks, {}])
  return keepFile(backend, userId, { ...copy, key: document.uploadedKey })
}

/** The same for a contract of the sample data, whose copy nobody has opened yet. */
export function makeDealersCopy(backend: Backend, key: string): void {
  const copied = backend.db.one<{ orderId: number }>(
    "select orderId from orderDocuments where uploadedKey = :key and uploadedKey <> ''",
    { key },
  )
  if (!copied) return
  const order = findOrder(backend, copied.orderId)!
  const document = documentsOf(backend, order.id).find(({ uploadedKey }) => uploadedKey === key)!
  drawDealersCopy(backend, order, document, order.sellerId)
}

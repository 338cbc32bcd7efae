/*
 * Compares the keys that handedOverAlready gives for an upload with those kept in orderDocuments,
 * and throws if one of them rules the scan out. takeSignedCopy calls it before it stores the new
 * key.
 */
import type { Backend } from '../core/backend'
import { refusal } from '../core/failures'
import { handedOverAlready } from '../files/contents'
import type { Order } from '../orders/order'

/** Refuses the scan of what was signed for something else. One scan may hold several documents of an order. */
export function refuseOtherPapers(backend: Backend, { id }: Order, fileKey: string): void {
  const keys = handedOverAlready(backend, fileKey)
  if (!keys.length) return
  // A current upload counts only if it is another order's. Earlier copies count for this order
  // too: redrawDocuments moves the keys there when it clears them.
  const copies = backend.db.all<{ orderId: number }>(
    `select orderId from orderDocuments, json_each(:keys) as same
     where (orderId <> :id and uploadedKey = same.value)
       or same.value in (select value from json_each(earlierCopies))`,
    { id, keys },
  )
  if (copies.some(({ orderId }) => orderId !== id))
    throw refusal(
      '这份 PDF 已用于其他订单，请上传本文件的签署件',
      'This PDF was handed in for another order. Please upload the signed copy of this document',
      'Этот PDF уже передан по другому заказу. Загрузите подписанный экземпляр этого документа',
    )
  // Only rows of this order are left here, and those can only come from earlierCopies.
  if (copies.length)
    throw refusal(
      '这份 PDF 签署于改价之前，请重新签署后上传',
      'This PDF was signed before the price changed. Please sign the new document and upload it',
      'Этот PDF подписан до изменения цены. Подпишите новый документ и загрузите его',
    )
}

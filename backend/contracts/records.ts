/*
 * Turns an order's stored documents into the records that the API returns. The other side's
 * documents stay in the list with number and status, but without file addresses.
 */
import type { BuyerContract, DealerOrderDocument } from '../../src/api/contracts'
import type { Call } from '../core/route'
import { fileAddress } from '../files/keys'
import type { Order } from '../orders/order'
import { documentNo, documentsOf, SIGNED_BY, type Side } from './documents'

/** What one side reads of an order's documents; files are shown to the party that signs them alone. */
export const documentRecords = (call: Call, order: Order, side: Side): DealerOrderDocument[] =>
  documentsOf(call, order.id).map((document) => {
    const partyRole = SIGNED_BY[document.type]
    const isOwn = side === partyRole
    // originalKey is empty until openOriginal makes the PDF, and again after a signature in the
    // app, the sealing or a redraw.
    const address = (key: string) => fileAddress(call, call.origin, key)
    return {
      documentType: document.type,
      contractNo: documentNo(order, document),
      status: document.status,
      fileUrl: isOwn ? address(document.originalKey) : '',
      uploadedFileUrl: isOwn ? address(document.uploadedKey) : '',
      partyRole,
      priceCny: document.facts.priceCny ?? 0,
      uploadedAt: document.uploadedAt,
      rejectReason: '',
      rejectedAt: '',
    }
  })

/**
 * The fields are picked by name, which keeps the price between dealer and platform from the buyer;
 * a field added to documentRecords does not turn up here by itself.
 */
export const buyerContracts = (call: Call, order: Order): BuyerContract[] =>
  documentRecords(call, order, 'buyer').map(
    ({ documentType, contractNo, status, fileUrl, uploadedFileUrl, partyRole }) => ({
      documentType,
      contractNo,
      status,
      fileUrl,
      uploadedFileUrl,
      partyRole,
    }),
  )

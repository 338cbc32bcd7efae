import type {
  ContractSignRequest,
  ContractUploadRequest,
  OrderDocumentType,
} from '../../src/api/contracts'
import type { Backend } from '../core/backend'
import { callAs } from '../accounts/call-as'
import { timeFromNow } from '../core/clock'
import { notAllowed, notFound, refusal } from '../core/failures'
import { plan, type LaterEvent } from '../core/later'
import type { Call } from '../core/route'
import type { Texts } from '../core/texts'
import type { User } from '../core/who'
import { isPdf } from '../files/contents'
import { tellSellers } from '../orders/news'
import { findOrder, moveOrder, type Order } from '../orders/order'
import { handOver, ownFile } from '../files/own-file'
import { buyersTurn, dealersTurn } from '../orders/players'
import { askForPayment } from '../payments/deadline'
import { createPayment } from '../payments/payment'
import { buyerPays } from '../payments/receipts'
import { awaitContract } from './deadline'
import { addDocuments, documentsOf, SIGNED_BY, type OrderDocument, type Side } from './documents'
import { drawDealersCopy } from './dealers-copy'
import { factsOf } from './facts'
import { refuseOtherPapers } from './other-papers'
import { drawSignature, PNG_URL, readSignature } from './signature'

/** Draws up the documents of an order whose vehicle is confirmed; gives what is said of the time to sign them. */
export function drawUpDocuments(backend: Backend, order: Order): Texts {
  addDocuments(backend, order)
  planSigning(backend, order.id)
  return awaitContract(backend, order.id)
}

function planSigning(backend: Backend, orderId: number): void {
  plan(backend, dealerSigns, { orderId }, 20)
  plan(backend, buyerSigns, { orderId }, 25)
}

/** Draws the documents up anew after a change, unsigned, which gives both sides the whole time again. */
export function redrawDocuments(backend: Backend, order: Order): Texts {
  const { db } = backend
  db.run(
    `update orderDocuments
     set edition = edition + 1, status = 'unsigned', originalKey = '', uploadedKey = '', uploadedAt = '', signature = '',
       earlierCopies = iif(uploadedKey = '', earlierCopies, json_insert(earlierCopies, '$[#]', uploadedKey))
     where orderId = :orderId`,
    { orderId: order.id },
  )
  for (const { id, type } of documentsOf(backend, order.id))
    db.update('orderDocuments', id, { facts: factsOf(backend, order, type) })
  planSigning(backend, order.id)
  return awaitContract(backend, order.id)
}

/** A document that this side may sign now. */
function openDocument(
  backend: Backend,
  order: Order,
  type: OrderDocumentType,
  side: Side,
): OrderDocument {
  const document = documentsOf(backend, order.id).find((each) => each.type === type)
  if (!document) throw notFound()
  if (SIGNED_BY[type] !== side) throw notAllowed()
  const isOpen = ['PENDING_CONTRACT', 'PENDING_CONTRACT_REVIEW'].includes(order.status)
  if (!isOpen || !['unsigned', 'uploaded'].includes(document.status))
    throw refusal(
      '该文件已签署或已作废',
      'This document is already signed or no longer valid',
      'Документ уже подписан или недействителен',
    )
  return document
}

/** Takes in the scan of a document that was signed by hand. */
export function takeSignedCopy(
  call: Call<User>,
  order: Order,
  { documentType, fileKey }: ContractUploadRequest,
  side: Side,
): void {
  const document = openDocument(call, order, documentType, side)
  const uploadedKey = ownFile(call, fileKey)
  if (!isPdf(call, uploadedKey))
    throw refusal('请上传 PDF 文件', 'Please upload a PDF', 'Загрузите файл PDF')
  refuseOtherPapers(call, order, uploadedKey)
  handOver(call, uploadedKey)
  call.db.update('orderDocuments', document.id, {
    status: 'uploaded',
    uploadedKey,
    uploadedAt: timeFromNow(call),
  })
  noteSignature(call, order, document)
}

/** The buyer signs in the app. */
export function signByHand(
  call: Call<User>,
  order: Order,
  { documentType, signatureImage }: ContractSignRequest,
): void {
  const document = openDocument(call, order, documentType, 'buyer')
  call.db.update('orderDocuments', document.id, {
    status: 'signed',
    signature: readSignature(signatureImage),
    originalKey: '',
    uploadedAt: timeFromNow(call),
  })
  noteSignature(call, order, document)
}

/** Hands the documents to the platform once both sides have signed theirs. Until then the other one has its time. */
function noteSignature(backend: Backend, order: Order, signed: OrderDocument): void {
  // Another scan in the place of an earlier one changes nothing, or who sends one each week would hold the car for ever.
  if (order.status !== 'PENDING_CONTRACT' || signed.status !== 'unsigned') return
  const side = SIGNED_BY[signed.type]
  const open = documentsOf(backend, order.id).filter(({ status }) => status === 'unsigned')
  if (open.some(({ type }) => SIGNED_BY[type] === side)) return
  const lastDay = open.length ? awaitContract(backend, order.id) : undefined
  if (side === 'buyer') tellSellers(backend, order, 'order_signed', lastDay)
  if (open.length) return planSigning(backend, order.id)
  moveOrder(backend, order, 'PENDING_CONTRACT_REVIEW')
  plan(backend, documentsAreSealed, { orderId: order.id }, 15)
}

/** The platform has checked and sealed the documents: they take effect, and the payment is due. */
export const documentsAreSealed: LaterEvent<{ orderId: number }> = {
  name: 'documents are sealed',
  run(backend, { orderId }) {
    const order = findOrder(backend, orderId)
    if (order?.status !== 'PENDING_CONTRACT_REVIEW') return
    backend.db.run(
      "update orderDocuments set status = 'signed', originalKey = '' where orderId = :orderId",
      { orderId },
    )
    createPayment(backend, orderId)
    moveOrder(backend, order, 'PAYMENT_REVIEW', 'contractSignedAt')
    askForPayment(backend, order)
    plan(backend, buyerPays, { orderId }, 25)
  },
}

/** A simulated dealer stamps the dealer contract and hands in its scan. */
export const dealerSigns: LaterEvent<{ orderId: number }> = {
  name: 'dealer signs',
  run(backend, { orderId }) {
    const document = documentsOf(backend, orderId).find(({ type }) => type === 'DEALER_CONTRACT')
    if (document?.status !== 'unsigned') return
    const turn = dealersTurn(backend, orderId, 'PENDING_CONTRACT', dealerSigns)
    if (!turn) return
    const { order, userId } = turn
    const { key: fileKey } = drawDealersCopy(backend, order, document, userId)
    callAs(backend, userId, 'POST /user/dealer/v2/orders/:id/contract/upload', {
      params: { id: orderId },
      body: { documentType: document.type, fileKey },
    })
  },
}

export const buyerSigns: LaterEvent<{ orderId: number }> = {
  name: 'buyer signs',
  run(backend, { orderId }) {
    const turn = buyersTurn(backend, orderId, 'PENDING_CONTRACT')
    if (!turn) return
    const signatureImage = PNG_URL + drawSignature(turn.userId)
    for (const { type, status } of documentsOf(backend, orderId))
      if (SIGNED_BY[type] === 'buyer' && status === 'unsigned')
        callAs(backend, turn.userId, 'POST /user/buyer/v2/orders/:id/contract/sign', {
          params: { id: orderId },
          body: { documentType: type, signatureImage },
        })
  },
}

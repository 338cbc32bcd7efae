/*
 * Takes a buyer's receipts and carries the payment through its review. Sending them sets REVIEW
 * and plans receiptsAreReviewed, which either rejects them, with a new deadline and another turn
 * for a simulated buyer, or marks the payment PAID and starts what follows: the car's sale or the
 * service, then shipping or waiting for the buyer. Planned events may run when things have
 * changed, so they read the payment again and stop unless its status still fits.
 */
import type { Backend } from '../core/backend'
import { callAs } from '../accounts/call-as'
import { timeFromNow } from '../core/clock'
import { malformed, refusal } from '../core/failures'
import { plan, type LaterEvent } from '../core/later'
import type { Call } from '../core/route'
import { inLines, texts, type Texts } from '../core/texts'
import type { User } from '../core/who'
import { isVehicleOrder, findOrder, moveOrder } from '../orders/order'
import { awaitBuyer } from '../orders/delivery'
import { tellBuyer, tellSellers } from '../orders/news'
import { handOver, ownFile } from '../files/own-file'
import { isPicture } from '../files/contents'
import { buyersTurn } from '../orders/players'
import { planService } from '../orders/service'
import { paperKey } from '../pictures'
import { ship } from '../tracking/shipment'
import { markSold } from '../used-cars/trade'
import { deadlineText, planDeadline } from './deadline'
import { ownPayment, paymentOf, waitsForReceipt, type Payment } from './payment'

/**
 * Counts the receipts in proofFiles only: with three there, two more pass and three are refused. A
 * rejection empties that list, so the buyer has five again.
 */
const MOST_RECEIPTS = 5
/**
 * REVIEW is among them so that pictures can be added while the first ones wait; PAID and VOIDED
 * are not.
 */
const TAKES_RECEIPTS = ['PENDING', 'REVIEW', 'REJECTED']

/** The payment with all its receipts, when it takes these as well. */
function withReceipts(call: Call<User>, paymentId: number, files: string[]) {
  const { payment, order } = ownPayment(call, paymentId)
  const receipts = JSON.parse(payment.proofFiles) as string[]
  if (!files.length) throw malformed('files: at least one')
  if (!TAKES_RECEIPTS.includes(payment.status))
    throw refusal(
      '该付款单已关闭。如您已转账，请联系平台客服',
      'This payment is closed. If you have already sent money, please contact support',
      'Этот платёж закрыт. Если вы уже отправили деньги, обратитесь в поддержку',
    )
  if (receipts.length + files.length > MOST_RECEIPTS)
    throw refusal(
      `最多上传 ${MOST_RECEIPTS} 张凭证`,
      `At most ${MOST_RECEIPTS} receipts can be sent`,
      `Можно отправить не более ${MOST_RECEIPTS} чеков`,
    )
  // New keys go to the end, in the order sent; sendCheckedReceipts counts on that.
  return { payment, order, proofFiles: [...receipts, ...files.map((file) => ownFile(call, file))] }
}

/** Adds pictures of a transfer's receipt; the platform looks at them a little later. */
export function sendReceipts(call: Call<User>, paymentId: number, files: string[]): void {
  const { payment, order, proofFiles } = withReceipts(call, paymentId, files)
  files.forEach((file) => handOver(call, file))
  call.db.update('payments', payment.id, {
    proofFiles,
    status: 'REVIEW',
    rejectReason: {},
  })
  moveOrder(call, order, 'PAYMENT_REVIEW')
  // This is the row as read before the update, so sellers hear when a review begins and not of
  // pictures added during it.
  if (payment.status !== 'REVIEW') tellSellers(call, order, 'order_receipt')
  // Each sending plans a review. The first to run settles the payment, and another one then finds
  // no REVIEW and stops.
  plan(call, receiptsAreReviewed, { orderId: order.id }, 15)
}

/** The same for what a real person sends, which may be no picture at all. */
export async function sendCheckedReceipts(
  call: Call<User>,
  paymentId: number,
  files: string[],
): Promise<void> {
  const { proofFiles } = withReceipts(call, paymentId, files)
  // Only new keys are opened: with two kept and one sent, slice(-1) takes the last. withReceipts
  // has refused an empty list, for which slice(-0) would take them all.
  for (const key of proofFiles.slice(-files.length))
    if (!(await isPicture(call, key)))
      throw refusal(
        '文件无法打开，请上传 JPG、PNG 或 WebP 图片',
        'This file cannot be opened. Please upload a JPEG, PNG or WebP',
        'Файл не открывается. Загрузите изображение JPEG, PNG или WebP',
      )
  // Other calls may have run during the awaits, so sendReceipts reads and checks the payment anew;
  // the transaction keeps its writes together.
  call.db.transaction(() => sendReceipts(call, paymentId, files))
}

export const UNREADABLE = texts(
  '凭证上的金额看不清，请重新上传清晰的图片',
  'The amount cannot be read. Please upload a sharper picture',
  'Сумма неразборчива. Загрузите более чёткое фото',
)

/** What the buyer reads of receipts that were rejected at that time. */
export const rejectionText = (time: string): Texts => inLines(UNREADABLE, deadlineText(time))

/** The platform questions the first receipts of every third order. */
const isUnreadable = ({ orderId, rejections }: Payment) => rejections === 0 && orderId % 3 === 0

/**
 * Both file lists come from the row as read before the update, so files rejected earlier stay
 * first and these follow. The raised count lets the next receipts pass isUnreadable.
 */
function reject(backend: Backend, payment: Payment): void {
  const order = findOrder(backend, payment.orderId)!
  // Rejected receipts make room for others.
  backend.db.update('payments', payment.id, {
    status: 'REJECTED',
    rejectReason: UNREADABLE,
    rejections: payment.rejections + 1,
    proofFiles: [],
    rejectedFiles: [payment.rejectedFiles, payment.proofFiles].flatMap((files) =>
      JSON.parse(files),
    ),
  })
  // The wait starts anew: the overdue check planned before finds a later endsAt and leaves the
  // order alone.
  planDeadline(backend, order.id)
  // Of a vehicle order its own status alone leads the buyer to the payment.
  if (!isVehicleOrder(order)) moveOrder(backend, order, 'PENDING_PAYMENT')
  tellBuyer(backend, order, 'order_receipt_rejected', rejectionText(timeFromNow(backend)))
  plan(backend, buyerPays, { orderId: order.id }, 20)
}

export const receiptsAreReviewed: LaterEvent<{ orderId: number }> = {
  name: 'receipts are reviewed',
  run(backend, { orderId }) {
    const payment = paymentOf(backend, orderId)
    if (payment?.status !== 'REVIEW') return
    // Order 9 is rejected once and passes with its next receipts; order 10 passes at once.
    if (isUnreadable(payment)) return reject(backend, payment)
    const order = findOrder(backend, orderId)!
    backend.db.update('payments', payment.id, { status: 'PAID' })
    moveOrder(backend, order, 'PAID', 'paidAt')
    if (isVehicleOrder(order)) markSold(backend, order.vehicleId)
    else planService(backend, order)
    if (order.logisticsMode === 'platform') ship(backend, order)
    else awaitBuyer(backend, orderId)
  },
}

/** A simulated buyer transfers the money and sends the receipt. */
export const buyerPays: LaterEvent<{ orderId: number }> = {
  name: 'buyer pays',
  run(backend, { orderId }) {
    const turn = buyersTurn(backend, orderId, 'PAYMENT_REVIEW')
    const payment = paymentOf(backend, orderId)
    if (!turn || !payment || !waitsForReceipt(payment)) return
    // Goes through the same route as a real buyer, so status and number of receipts are checked
    // there as well.
    callAs(backend, turn.userId, 'POST /user/buyer/v2/payment-orders/:id/proof', {
      params: { id: payment.id },
      body: { files: [paperKey('receipt', orderId)] },
    })
  },
}

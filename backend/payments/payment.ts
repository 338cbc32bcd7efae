/*
 * Keeps one payment per order in a table and offers the reading, creating and voiding of it. A
 * payment starts as PENDING, and waitsForReceipt tells whether a receipt is still due, on which
 * both paymentRecord and voidPayment rely. File lists and texts in several languages lie in text
 * columns as JSON and are parsed where they are read.
 */
import type { PaymentOrder, PaymentStatus } from '../../src/api/payments'
import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { notFound, refusal } from '../core/failures'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { pictureAddress } from '../files/keys'
import { boughtOrder, type Order } from '../orders/order'

/**
 * SQLite computes orderNo from createdAt and id. The payment with id 42 made at 17:00 UTC carries
 * the next day's date, as six digits, and ends in 00042. The unique orderId stops a second payment
 * for the same order.
 */
export const paymentsSchema = `
  create table payments (
    id integer primary key autoincrement,
    -- With the day in China.
    orderNo text generated always as
      ('VP' || substr(replace(date(createdAt, '+8 hours'), '-', ''), 3) || printf('%05d', id)),
    orderId integer unique references orders,
    channel text,
    status text default 'PENDING',
    -- Texts in three languages.
    rejectReason text default '{}',
    rejections integer default 0,
    -- Object keys of the receipts that wait for their review or have passed it.
    proofFiles text default '[]',
    -- Those that have not: whoever has sent money must be able to show them.
    rejectedFiles text default '[]',
    createdAt text,
    -- When the order ends unless a receipt has come.
    endsAt text default '',
    -- Whether that day was put off, as the backend was off on an earlier one.
    isPutOff integer default 0
  );
`

/** The one channel in use: a transfer to the platform's account, checked by a person. */
export const BANK_TRANSFER = 'bank_transfer'

/**
 * A row as the database returns it: rejectReason, proofFiles and rejectedFiles are JSON still to
 * be parsed, and isPutOff is a number used as a flag.
 */
export interface Payment {
  id: number
  orderNo: string
  orderId: number
  channel: string
  status: PaymentStatus
  rejectReason: string
  rejections: number
  proofFiles: string
  rejectedFiles: string
  createdAt: string
  endsAt: string
  isPutOff: number
}

/** Nobody has paid, as far as the platform knows. */
export const waitsForReceipt = ({ status }: Pick<Payment, 'status'>): boolean =>
  status === 'PENDING' || status === 'REJECTED'

export const paymentOf = ({ db }: Backend, orderId: number): Payment | undefined =>
  db.one('select * from payments where orderId = :orderId', { orderId })

/**
 * Status, count and file lists are left to the table's defaults, and the day it ends to
 * planDeadline.
 */
export const createPayment = (backend: Backend, orderId: number): number =>
  backend.db.insert('payments', {
    orderId,
    channel: BANK_TRANSFER,
    createdAt: timeFromNow(backend),
  })

/** A payment of the caller's, with its order. */
export function ownPayment(call: Call<User>, id: number): { payment: Payment; order: Order } {
  // The row does not name its buyer, so boughtOrder has to tie the payment to the caller through
  // the order.
  const payment = call.db.one<Payment>('select * from payments where id = :id', { id })
  if (!payment) throw notFound()
  return { payment, order: boughtOrder(call, payment.orderId) }
}

/** The payment of an order as both sides read it. */
export function paymentRecord(call: Call, order: Order): PaymentOrder | null {
  const payment = paymentOf(call, order.id)
  if (!payment) return null
  const { id, orderNo, channel, status, createdAt } = payment
  const addresses = (files: string) => (JSON.parse(files) as string[]).map(pictureAddress(call))
  // Amount and currency come from the order, as the table has no columns for them. Before any
  // rejection the stored reason is an empty object, hence the fallback for the caller's language.
  return {
    id,
    orderNo,
    channel,
    amount: order.amount,
    currency: order.currency,
    status,
    channelRef: '',
    rejectReason: JSON.parse(payment.rejectReason)[call.lang] ?? '',
    createdAt,
    endsAt: waitsForReceipt(payment) ? payment.endsAt : '',
    proofFiles: addresses(payment.proofFiles),
    rejectedFiles: addresses(payment.rejectedFiles),
  }
}

/** Takes back a payment that nobody has made yet; refuses when a receipt is there. */
export function voidPayment(backend: Backend, orderId: number): void {
  // Events planned earlier need not be withdrawn: they read the status again, and VOIDED is
  // neither REVIEW nor one that waits for a receipt.
  const payment = paymentOf(backend, orderId)
  if (!payment) return
  if (!waitsForReceipt(payment))
    throw refusal(
      '付款审核中或已到账，请联系平台客服办理退款',
      'The payment is under review or has been received. Please contact support for a refund',
      'Оплата на проверке или уже получена. Для возврата обратитесь в поддержку',
    )
  // The reason would go on asking for another receipt.
  backend.db.update('payments', payment.id, { status: 'VOIDED', rejectReason: {} })
}

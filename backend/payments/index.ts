/*
 * Joins the parts of paying into one domain: the payments table, the events that run later and the
 * routes that buyers call. Routes with a payment's id go through ownPayment, directly or by way of
 * the receipt functions, so the payment is found together with the caller's order before anything
 * is read or changed.
 */
import type { Domain } from '../core/backend'
import { refusal } from '../core/failures'
import { filter, list, oneOf, text, textUpTo } from '../core/readers'
import { route } from '../core/route'
import { signedIn } from '../core/who'
import { payeeAccount } from './bank-accounts'
import { paymentIsOverdue } from './deadline'
import { BANK_TRANSFER, ownPayment, paymentRecord, paymentsSchema } from './payment'
import { buyerPays, receiptsAreReviewed, sendCheckedReceipts, sendReceipts } from './receipts'

/** How buyers pay for their orders: by a transfer, whose receipt the platform checks. */
export const payments: Domain = {
  schema: paymentsSchema,
  events: [receiptsAreReviewed, buyerPays, paymentIsOverdue],
  routes: [
    route('GET /user/buyer/v2/payment-orders/:id', signedIn, (call) =>
      paymentRecord(call, ownPayment(call, call.params.id).order)!,
    ),
    route(
      'PUT /user/buyer/v2/payment-orders/:id/channel',
      signedIn,
      { channel: oneOf(BANK_TRANSFER) },
      (call) => {
        const { payment } = ownPayment(call, call.params.id)
        // REJECTED is refused here as well, although it waits for a receipt: one has been sent
        // already, so the method stays.
        if (payment.status !== 'PENDING')
          throw refusal(
            '付款已开始，不能更换付款方式',
            'The payment has begun, so its method can no longer change',
            'Оплата уже началась, способ изменить нельзя',
          )
        call.db.update('payments', payment.id, { channel: call.body.channel })
      },
    ),
    route(
      'POST /user/buyer/v2/payment-orders/:id/proof',
      signedIn,
      { files: list(textUpTo(500)) },
      (call) => {
        // Simulated buyers send what is drawn for them, at once.
        const send = call.isSimulated ? sendReceipts : sendCheckedReceipts
        // The promise of sendCheckedReceipts has to be returned, or its refusal of an unreadable
        // file would not reach the route.
        return send(call, call.params.id, call.body.files)
      },
    ),
    route('GET /user/partner/bank-account', signedIn, { currency: filter(text) }, (call) =>
      payeeAccount(call.query.currency),
    ),
  ],
}

import type { Domain } from '../core/backend'
import { list, textUpTo } from '../core/readers'
import { route } from '../core/route'
import { signedIn } from '../core/who'
import { dealerAsksAboutComplaint, disputeIsSettled, disputesSchema, openDispute } from './disputes'

/** After-sales cases of delivered orders. */
export const disputes: Domain = {
  schema: disputesSchema,
  events: [dealerAsksAboutComplaint, disputeIsSettled],
  routes: [
    route(
      'POST /user/buyer/v2/orders/:id/dispute',
      signedIn,
      { description: textUpTo(5000), imageKeys: list(textUpTo(500), 5) },
      (call) => ({ dispute: openDispute(call, call.params.id, call.body) }),
    ),
  ],
}

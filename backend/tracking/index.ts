import type { Domain } from '../core/backend'
import { route } from '../core/route'
import { may, signedIn } from '../core/who'
import { boughtOrder, soldOrder } from '../orders/order'
import { trackingOf, trackingSchema } from './events'
import { shipmentMoves } from './shipment'

/** Where ordered cars are. */
export const tracking: Domain = {
  schema: trackingSchema,
  events: [shipmentMoves],
  routes: [
    route('GET /user/buyer/v2/orders/:id/logistics', signedIn, (call) => ({
      list: trackingOf(call, boughtOrder(call, call.params.id).id),
    })),
    route('GET /user/dealer/v2/orders/:id/logistics', may('order_manage'), (call) => ({
      list: trackingOf(call, soldOrder(call, call.params.id).id),
    })),
  ],
}

import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { plan, type LaterEvent } from '../core/later'
import { awaitBuyer } from '../orders/delivery'
import { tellBoth } from '../orders/news'
import { findOrder, moveOrder, type Order } from '../orders/order'
import { addTracking, countTracking } from './events'
import { journeyOf } from './journey'

const SECONDS_BETWEEN_STOPS = 25

/** The next stop of a shipment: the first sends it off, the last hands it over. */
export const shipmentMoves: LaterEvent<{ orderId: number }> = {
  name: 'shipment moves',
  run(backend, { orderId }) {
    const order = findOrder(backend, orderId)
    if (!order || !['PAID', 'PAID_OUT', 'SHIPPED'].includes(order.status)) return
    // The platform once told of stops where buyer and dealer bring the car themselves.
    if (order.logisticsMode !== 'platform') return
    const stops = journeyOf(backend, order)
    const passed = countTracking(backend, orderId)
    const stop = stops[passed]
    const secondsLeft = (stops.length - 1 - passed) * SECONDS_BETWEEN_STOPS * backend.settings.pace
    const arrival = passed + 1 < stops.length ? timeFromNow(backend, secondsLeft) : ''
    if (stop) addTracking(backend, orderId, stop, timeFromNow(backend), arrival)
    if (order.status !== 'SHIPPED') {
      moveOrder(backend, order, 'SHIPPED', 'shippedAt')
      tellBoth(backend, order, 'order_shipped')
    }
    if (passed + 1 < stops.length)
      return plan(backend, shipmentMoves, { orderId }, SECONDS_BETWEEN_STOPS)
    moveOrder(backend, order, 'DELIVERED')
    awaitBuyer(backend, orderId)
  },
}

/** The platform ships a car that is paid. */
export function ship(backend: Backend, order: Order): void {
  tellBoth(backend, order, 'order_paid')
  plan(backend, shipmentMoves, { orderId: order.id }, 30)
}

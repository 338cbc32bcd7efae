import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { plan, type LaterEvent } from '../core/later'
import { tellBoth } from '../orders/news'
import { findOrder, isVehicleOrder, moveOrder, type Order } from '../orders/order'
import { planConfirmation } from '../orders/delivery'
import { addTracking, countTracking } from './events'
import { journeyOf } from './journey'

const SECONDS_BETWEEN_STOPS = 25

function arrive(backend: Backend, order: Order): void {
  moveOrder(backend, order, 'DELIVERED')
  tellBoth(backend, order, 'order_delivered')
  planConfirmation(backend, order)
}

/** The next stop of a shipment: the first sends it off, the last hands it over. */
export const shipmentMoves: LaterEvent<{ orderId: number }> = {
  name: 'shipment moves',
  run(backend, { orderId }) {
    const order = findOrder(backend, orderId)
    if (!order || !['PAID', 'PAID_OUT', 'SHIPPED'].includes(order.status)) return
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
    if (passed + 1 < stops.length) plan(backend, shipmentMoves, { orderId }, SECONDS_BETWEEN_STOPS)
    else arrive(backend, order)
  },
}

/** A service is done where the buyer wants it; nothing is shipped. */
export const serviceIsDone: LaterEvent<{ orderId: number }> = {
  name: 'service is done',
  run(backend, { orderId }) {
    const order = findOrder(backend, orderId)
    if (order?.status === 'PAID') arrive(backend, order)
  },
}

/** What happens once an order is paid. */
export const planDelivery = (backend: Backend, order: Order): void =>
  plan(backend, isVehicleOrder(order) ? shipmentMoves : serviceIsDone, { orderId: order.id }, 30)

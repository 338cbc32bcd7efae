/*
 * Creates the sample orders by sending each seed through the functions that serve real orders,
 * then overwrites status and dates so that it looks as old as its seed says. An order is placed
 * first; a car is then confirmed with its documents, the payment is set, the tracking is added and
 * a dispute is opened where the story asks for it. The notices come last. As these steps write to
 * the database, the order is read again wherever a later step needs what an earlier one changed.
 */
import { findUser } from '../accounts/users'
import { findOffer } from '../cart/offers'
import { awaitForgottenContracts } from '../contracts/deadline'
import { addDocuments, voidDocuments } from '../contracts/documents'
import { drawSignature } from '../contracts/signature'
import type { Backend } from '../core/backend'
import { plan } from '../core/later'
import { randomKey } from '../core/secrets'
import { planDeadline } from '../payments/deadline'
import { createPayment, paymentOf } from '../payments/payment'
import { UNREADABLE } from '../payments/receipts'
import { paperKey } from '../pictures'
import { addTracking } from '../tracking/events'
import { journeyOf } from '../tracking/journey'
import { lockVehicle } from '../used-cars/trade'
import { placeOrder } from './checkout'
import { addFreight, dealerConfirmsVehicle } from './confirm-vehicle'
import { planCompletion, waitsForBuyer } from './delivery'
import { findOrder, type Order } from './order'
import { COMPLAINT, ORDERS, type OrderSeed } from './sample-data'
import { addPastNews } from './sample-news'
import { STEPS, storyOf, type Story } from './sample-story'

/**
 * Checks out as the buyer of the seed and returns the id of the new order, which still has the
 * status and dates of an order placed now.
 */
function place(backend: Backend, seed: OrderSeed): number {
  const { db } = backend
  const { car, serviceOf: dealerId, service = 1, currency, quantity: qty = 1, remark = '' } = seed
  // The buyer may be given by e-mail address or nickname. Joining on isDefault keeps the other
  // addresses of the account out.
  const { userId, addressId } = db.one<{ userId: number; addressId: number }>(
    `select userId, addresses.id as addressId from users join addresses on userId = users.id and isDefault
     where :buyer in (users.email, nickname)`,
    { buyer: seed.buyer },
  )!
  const services = db.all<{ id: number }>(
    'select id from serviceProducts where dealerId = :dealerId order by id',
    { dealerId },
  )
  // There is no request here, so the call that the checkout expects is put together by hand, with
  // the buyer as its user.
  const call = {
    ...backend,
    user: findUser(backend, userId)!,
    lang: 'en',
    origin: '',
    ip: '',
  } as const
  const [itemType, itemId] = car
    ? (['used_car', car] as const)
    : (['service', services[service - 1]!.id] as const)
  // The car of a cancelled order is not locked, so it can still be sold.
  if (car && seed.status !== 'CANCELLED') lockVehicle(backend, car, userId)
  const wish = { itemType, itemId, qty, currency, addressId, channel: '', remark }
  return placeOrder(call, wish, findOffer(call, itemType, itemId)!)
}

/** The buyer has signed in the app, and the dealer has handed in a copy, which waits for the platform's seal at first. */
function signDocuments({ db }: Backend, { id, buyerId }: Order, { hasCome, timeOf }: Story): void {
  db.run(
    `update orderDocuments set status = 'signed', signature = :signature
     where orderId = :id and type <> 'DEALER_CONTRACT'`,
    { id, signature: drawSignature(buyerId) },
  )
  // The copy counts as signed once the order has come to PAYMENT_REVIEW. An order that stands at
  // PENDING_CONTRACT_REVIEW keeps it as 'uploaded'.
  db.run(
    `update orderDocuments set status = :status, uploadedKey = :uploadedKey, uploadedAt = :uploadedAt
     where orderId = :id and type = 'DEALER_CONTRACT'`,
    {
      id,
      status: hasCome('PAYMENT_REVIEW') ? 'signed' : 'uploaded',
      uploadedKey: `${randomKey()}.pdf`,
      uploadedAt: timeOf('PENDING_CONTRACT_REVIEW'),
    },
  )
}

/**
 * Catches up on what happens to a car between its confirmation and its payment. The sequence
 * counts: port and freight go in before the documents are drawn up, and these must exist before
 * they can be signed or voided.
 */
function confirmCar(backend: Backend, order: Order, story: Story): void {
  const { id } = order
  const { isOffline } = story
  // Steps that are still to come yield '', so an order at PENDING_CONTRACT has a date of sending
  // but none of signing.
  backend.db.update('orders', id, {
    contractSentAt: story.timeOf('PENDING_CONTRACT'),
    contractSignedAt: story.timeOf('PAYMENT_REVIEW'),
    shippedAt: isOffline ? '' : story.timeOf('SHIPPED'),
    logisticsMode: isOffline ? 'offline' : 'platform',
    departurePort: isOffline ? '' : 'CNNGB',
    regCertKey: paperKey('licence', id),
    drivingLicenceKey: paperKey('licence', id + 100),
  })
  if (!isOffline) addFreight(backend, order)
  // Read again, because the order passed in knows neither the port nor the freight just added.
  addDocuments(backend, findOrder(backend, id)!)
  if (story.hasCome('PENDING_CONTRACT_REVIEW')) signDocuments(backend, order, story)
  if (story.status === 'CANCELLED') voidDocuments(backend, id)
  if (story.hasCome('PAYMENT_REVIEW')) createPayment(backend, id)
}

function pay(
  backend: Backend,
  orderId: number,
  { car, payment, last, hasCome, timeOf }: Story,
): void {
  const { id } = paymentOf(backend, orderId) ?? {}
  // A car that has not reached PAYMENT_REVIEW has no payment yet, as confirmCar creates it only
  // then.
  if (!id) return
  const isPaid = hasCome('PAID')
  const isRejected = payment === 'REJECTED'
  const receipts = [paperKey('receipt', orderId)]
  // A payment status named in the seed goes before the one that follows from the step. The receipt
  // is filed under proofFiles or rejectedFiles, and an unpaid order without a rejection has none.
  backend.db.update('payments', id, {
    status: payment ?? (isPaid ? 'PAID' : 'PENDING'),
    rejectReason: isRejected ? UNREADABLE : {},
    rejections: isRejected,
    proofFiles: isPaid ? receipts : [],
    rejectedFiles: isRejected ? receipts : [],
    createdAt: timeOf(car ? 'PAYMENT_REVIEW' : 'PENDING_PAYMENT'),
  })
  // Counted from the day of the last step, not from now, so an old sample order has part of its
  // time behind it.
  if (!isPaid) planDeadline(backend, orderId, { since: timeOf(last) })
}

function ship(backend: Backend, orderId: number, { hasCome, onDay }: Story): void {
  const stops = journeyOf(backend, findOrder(backend, orderId)!)
  // While the car is on its way it has passed half of the stops, rounded up: 3 of 6, or 4 of 7.
  const passed = hasCome('DELIVERED') ? stops : stops.slice(0, Math.ceil(stops.length / 2))
  // Spreads the stops evenly from day 5 to day 30: six stops lie 25 / 5 = 5 days apart. At least
  // two are needed, else this divides by zero. Half the journey ends on day 17.5 at the latest, so
  // a SHIPPED seed must be at least that old.
  const daysBetween = (STEPS.DELIVERED - STEPS.SHIPPED) / (stops.length - 1)
  passed.forEach((stop, index) => {
    const time = onDay(STEPS.SHIPPED + index * daysBetween)
    // Compared with the end of the whole journey, not of the part passed, so a car under way keeps
    // its day of delivery at each stop.
    addTracking(backend, orderId, stop, time, stop === stops.at(-1) ? '' : onDay(STEPS.DELIVERED))
  })
}

function addOrder(backend: Backend, seed: OrderSeed): void {
  const { db } = backend
  const story = storyOf(backend, seed)
  const { status, last, hasCome, timeOf } = story
  const id = place(backend, seed)
  // Replaces what the checkout has just written. Dates of steps not reached become '', and a
  // cancelled or disputed order takes the day of its last step.
  db.update('orders', id, {
    status,
    createdAt: timeOf('PENDING_PAYMENT'),
    paidAt: timeOf('PAID'),
    completedAt: timeOf('COMPLETED'),
    disputedAt: status === 'DISPUTED' ? timeOf(last) : '',
    cancelledAt: status === 'CANCELLED' ? timeOf(last) : '',
    lastProgressAt: timeOf(last),
  })
  const order = findOrder(backend, id)!
  if (seed.car && hasCome('PENDING_CONTRACT')) confirmCar(backend, order, story)
  // Has to follow confirmCar, which creates the payment of a car.
  pay(backend, id, story)
  if (seed.car && !seed.isOffline && hasCome('SHIPPED')) ship(backend, id, story)
  if (status === 'DISPUTED')
    db.insert('disputes', {
      orderId: id,
      description: COMPLAINT,
      images: [],
      openedBy: order.buyerId,
      openedAt: timeOf(last),
    })
  // Freight, contract dates and port have changed since the last reading, and the notices are made
  // from the order.
  const current = findOrder(backend, id)!
  const completion = waitsForBuyer(current) ? planCompletion(backend, current) : undefined
  addPastNews(backend, current, story, completion)
}

export function sampleOrders(backend: Backend): void {
  ORDERS.forEach((seed) => addOrder(backend, seed))
  // Runs once all orders are there, with their final status and dates.
  awaitForgottenContracts(backend)
}

/** A newcomer can follow the newest sample order from its beginning; the others wait in their status. */
export function newestSampleGoesOn(backend: Backend, userId: number): void {
  // The samples are numbered from 1 in the sequence of ORDERS, so its length is the id of the
  // newest. This holds only while they are the first orders in the database.
  const order = findOrder(backend, ORDERS.length)
  // Once the order has moved on, or for any other buyer, nothing is planned.
  if (order?.buyerId === userId && order.status === 'PENDING_PAYMENT')
    plan(backend, dealerConfirmsVehicle, { orderId: order.id }, 20)
}

/*
 * Takes an order through checkout, the dealer's confirmation, signing and payment, so that a test
 * can begin at the stage it is about. The helpers share no state but the world and the order id
 * that order returns. Most steps go through the API as BUYER or DEALER; upload stores files
 * directly and questionNextOrder writes to the database.
 */
import { Readable } from 'node:stream'
import { expect } from 'vitest'
import type { CheckoutItem } from '../../src/api/checkout'
import type { OrderStatus } from '../../src/api/order-status'
import { drawSignature, PNG_URL } from '../contracts/signature'
import { saveFile } from '../files/store'
import type { Client, World } from './world'

// The road of an order, for tests that begin somewhere on it.

export const BUYER = 'timur@example.com'
/**
 * Goes together with DEALER: confirmCar and signAll act as that account, so another car may need
 * another dealer.
 */
export const CAR = 1003
/** The main account of the car's dealer. */
export const DEALER = '13800000020'

export const car = (itemId = CAR): Partial<CheckoutItem> => ({ itemType: 'used_car', itemId })
export const signatureImage = PNG_URL + drawSignature(1)

/**
 * The item is spread last and wins over the usual values: car() turns the service into used_car
 * 1003, while qty 1 and USD stay. The buyer needs at least one address.
 */
export async function wish(buyer: Client, item: Partial<CheckoutItem>): Promise<CheckoutItem> {
  const { list } = await buyer('GET /user/partner/addresses')
  const addressId = list[0]!.id
  const usual = { qty: 1, currency: 'USD', channel: 'bank_transfer', remark: '', addressId }
  return { itemType: 'service', itemId: 1, ...usual, ...item }
}

export async function order(buyer: Client, item: Partial<CheckoutItem>): Promise<number> {
  const items = [await wish(buyer, item)]
  const { results } = await buyer('POST /user/buyer/v2/checkout/submit', { items })
  // Each item has its own result, so a refused one stops the test here and not at some later step.
  expect(results[0]).toMatchObject({ ok: true, errMsg: '' })
  return results[0]!.orderId
}

/**
 * Cutting off the PNG_URL prefix leaves the bare base64, which decodes to the bytes of the
 * picture.
 */
export const PICTURE = Buffer.from(signatureImage.slice(PNG_URL.length), 'base64')

export async function upload(
  { backend }: World,
  contact: string,
  name: string,
  bytes: Buffer | string = /pdf$/i.test(name) ? '%PDF-1.4' : PICTURE,
): Promise<string> {
  // The contact must belong to an account, or the test fails at user.id.
  const user = backend.db.one<{ id: number }>(
    'select id from users where :contact in (email, phone)',
    { contact },
  )!
  const file = { name, type: '', content: Readable.from([bytes]) }
  return (await saveFile(backend, user.id, file)).key
}

/**
 * Any field can be changed through offer, which is spread last. Both pictures are uploaded even if
 * it brings keys of its own.
 */
export async function confirmCar(world: World, id: number, offer = {}): Promise<void> {
  await world.signIn(DEALER)(
    'POST /user/dealer/v2/orders/:id/vehicle/confirm',
    { id },
    {
      departurePort: 'CNNGB',
      offline: false,
      itemId: 0,
      unitPrice: 0,
      regCertKey: await upload(world, DEALER, 'certificate.jpg'),
      drivingLicenceKey: await upload(world, DEALER, 'licence.jpg'),
      ...offer,
    },
  )
}

export async function signAll(world: World, id: number): Promise<void> {
  const [buyer, dealer] = [world.signIn(BUYER), world.signIn(DEALER)]
  const sign = 'POST /user/buyer/v2/orders/:id/contract/sign'
  await buyer(sign, { id }, { documentType: 'CONTRACT', signatureImage })
  // No scan serves two orders.
  const scan = `%PDF-1.4 ${id}`
  // The id in the text makes the bytes differ between orders: order 301 gets '%PDF-1.4 301'.
  // Invoice and contract of the same order share it.
  const invoice = await upload(world, BUYER, 'invoice.pdf', scan)
  await buyer(
    'POST /user/buyer/v2/orders/:id/contract/upload',
    { id },
    { documentType: 'INVOICE', fileKey: invoice },
  )
  const contract = await upload(world, DEALER, 'contract.PDF', scan)
  await dealer(
    'POST /user/dealer/v2/orders/:id/contract/upload',
    { id },
    { documentType: 'DEALER_CONTRACT', fileKey: contract },
  )
}

/** Sends a receipt, which the platform has looked at a little later. */
export async function pay(world: World, id: number): Promise<void> {
  // The order must already have a payment order. That is passed whole as the parameters, of which
  // only its id enters the path.
  const buyer = world.signIn(BUYER)
  const { paymentOrder } = await read(buyer, id)
  const files = [await upload(world, BUYER, 'receipt.jpg')]
  await buyer('POST /user/buyer/v2/payment-orders/:id/proof', paymentOrder!, { files })
  // The clock stands still otherwise, so without this the planned look at the receipt would not
  // happen.
  world.pass(15)
}

/** The platform questions the first receipts of every third order. */
export const questionNextOrder = ({ backend }: World, isQuestioned: boolean) =>
  backend.db.run("update sqlite_sequence set seq = :last where name = 'orders'", {
    last: isQuestioned ? 299 : 300,
  })

export const read = (client: Client, id: number) => client('GET /user/buyer/v2/orders/:id', { id })

export const expectStatus = async (client: Client, id: number, status: OrderStatus) =>
  expect((await read(client, id)).status).toBe(status)

/*
 * Joins the signing of an order's documents to the server: the tables, the events that happen
 * later and the routes. Each route first finds the order with boughtOrder or soldOrder, then hands
 * it on, with the side that asks where both sides share a function. Both sides may upload a scan,
 * but only the buyer has a route to sign by hand. The simulated dealer and buyer in signing.ts
 * call the upload and sign routes by their full text, so a changed path must be changed there too.
 */
import type { ContractSignRequest, ContractUploadRequest } from '../../src/api/contracts'
import type { Domain } from '../core/backend'
import { oneOf, textUpTo, type Fields } from '../core/readers'
import { route } from '../core/route'
import { may, signedIn } from '../core/who'
import { boughtOrder, soldOrder } from '../orders/order'
import { contractIsOverdue } from './deadline'
import { makeDealersCopy } from './dealers-copy'
import { documentsSchema, documentTypes } from './documents'
import { openOriginal } from './originals'
import { buyerContracts } from './records'
import { buyerSigns, dealerSigns, documentsAreSealed, signByHand, takeSignedCopy } from './signing'

/**
 * The preview routes take the type from the path instead, where openOriginal answers a type it
 * does not find with notFound.
 */
const documentType = oneOf(...documentTypes)
const signedCopy: Fields<ContractUploadRequest> = { documentType, fileKey: textUpTo(500) }
/**
 * Base64 takes four characters for three bytes, so 900,000 leave room for a PNG of about 675,000
 * bytes.
 */
const signature: Fields<ContractSignRequest> = { documentType, signatureImage: textUpTo(900_000) }

/** What buyer, dealer and platform sign for an order. */
export const contracts: Domain = {
  schema: documentsSchema,
  events: [dealerSigns, buyerSigns, documentsAreSealed, contractIsOverdue],
  makeFile: makeDealersCopy,
  routes: [
    route('GET /user/buyer/v2/orders/:id/contracts', signedIn, (call) => ({
      list: buyerContracts(call, boughtOrder(call, call.params.id)),
    })),
    route('GET /user/buyer/v2/orders/:id/contracts/:documentType/preview', signedIn, (call) =>
      openOriginal(call, boughtOrder(call, call.params.id), call.params.documentType, 'buyer'),
    ),
    route('POST /user/buyer/v2/orders/:id/contract/upload', signedIn, signedCopy, (call) =>
      takeSignedCopy(call, boughtOrder(call, call.params.id), call.body, 'buyer'),
    ),
    route('POST /user/buyer/v2/orders/:id/contract/sign', signedIn, signature, (call) =>
      signByHand(call, boughtOrder(call, call.params.id), call.body),
    ),
    route(
      'GET /user/dealer/v2/orders/:id/contracts/:documentType/preview',
      may('order_manage'),
      (call) =>
        openOriginal(call, soldOrder(call, call.params.id), call.params.documentType, 'dealer'),
    ),
    route(
      'POST /user/dealer/v2/orders/:id/contract/upload',
      may('contract_sign'),
      signedCopy,
      (call) => takeSignedCopy(call, soldOrder(call, call.params.id), call.body, 'dealer'),
    ),
  ],
}

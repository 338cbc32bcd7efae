/*
 * Keeps the documents of each order as rows: what they say, how often they were drawn up, and how
 * far their signing has come. SIGNED_BY steers the rest: its keys are the types that an order
 * gets, in the order in which they are added and read, and its values decide whose signature
 * counts and which language stands beside the Chinese. Documents can be added once per order,
 * since the table takes each type only once for it.
 */
import type { OrderDocumentStatus, OrderDocumentType } from '../../src/api/contracts'
import { findUser } from '../accounts/users'
import type { Backend } from '../core/backend'
import type { Order } from '../orders/order'
import { factsOf, type Facts } from './facts'

export const documentsSchema = `
  create table orderDocuments (
    id integer primary key autoincrement,
    orderId integer references orders,
    type text,
    -- The language beside the Chinese, as the buyer used the app when it was drawn up; it stays.
    lang text,
    -- What it says, as it was drawn up.
    facts text,
    -- Counts how often it was drawn up anew.
    edition integer default 1,
    status text default 'unsigned',
    -- The PDF, made when somebody opens the document as it stands now.
    originalKey text default '',
    -- The signed copy that a party has handed in, and those that it had signed for earlier prices.
    uploadedKey text default '',
    earlierCopies text default '[]',
    uploadedAt text default '',
    -- The buyer's handwriting as a PNG, in base64.
    signature text default '',
    unique (orderId, type)
  );
  create index orderDocuments_uploaded on orderDocuments (uploadedKey) where uploadedKey <> '';
`

export type SecondLang = 'en' | 'ru'

export interface OrderDocument {
  id: number
  orderId: number
  type: OrderDocumentType
  lang: SecondLang
  facts: Facts
  edition: number
  status: OrderDocumentStatus
  originalKey: string
  uploadedKey: string
  uploadedAt: string
  signature: string
}

export type Side = 'buyer' | 'dealer'

/** Who signs which document. */
export const SIGNED_BY: Record<OrderDocumentType, Side> = {
  CONTRACT: 'buyer',
  INVOICE: 'buyer',
  DEALER_CONTRACT: 'dealer',
}

export const documentTypes = Object.keys(SIGNED_BY) as OrderDocumentType[]

const LETTERS: Record<OrderDocumentType, string> = {
  CONTRACT: 'C',
  INVOICE: 'P',
  DEALER_CONTRACT: 'D',
}

/**
 * Edition 2 of the dealer's contract for order VM270102 would be VM270102-D2, so the number
 * changes whenever the document is drawn up anew.
 */
export const documentNo = ({ orderNo }: Order, { type, edition }: OrderDocument): string =>
  `${orderNo}-${LETTERS[type]}${edition}`

/**
 * The facts are stored as JSON text and parsed here, so callers get an object; a change to it is
 * not saved.
 */
export const documentsOf = ({ db }: Backend, orderId: number): OrderDocument[] =>
  db
    .all<OrderDocument & { facts: string }>(
      'select * from orderDocuments where orderId = :orderId order by id',
      { orderId },
    )
    .map((document) => ({ ...document, facts: JSON.parse(document.facts) }))

/** Whether a side has signed all that is for it to sign, or handed it in. */
export const hasSigned = ({ db }: Backend, orderId: number, side: Side): boolean => {
  const own = db
    .all<Pick<OrderDocument, 'type' | 'status'>>(
      'select type, status from orderDocuments where orderId = :orderId',
      { orderId },
    )
    .filter(({ type }) => SIGNED_BY[type] === side)
  // `every` is true for an empty list, so without the check of the length an order that has no
  // documents yet would count as signed.
  return own.length > 0 && own.every(({ status }) => status !== 'unsigned')
}

/** Adds the documents of an order. The buyer reads the Chinese beside the language of his app, the dealer beside English. */
export function addDocuments(backend: Backend, order: Order): void {
  // A missing user, or any language other than Russian, leads to English.
  const buyersLang: SecondLang = findUser(backend, order.buyerId)?.lang === 'ru' ? 'ru' : 'en'
  for (const type of documentTypes)
    backend.db.insert('orderDocuments', {
      orderId: order.id,
      type,
      lang: SIGNED_BY[type] === 'buyer' ? buyersLang : 'en',
      facts: factsOf(backend, order, type),
    })
}

/** For an order that comes to nothing: its documents are not to be signed any more. */
export const voidDocuments = ({ db }: Backend, orderId: number): void =>
  void db.run("update orderDocuments set status = 'voided' where orderId = :orderId", { orderId })

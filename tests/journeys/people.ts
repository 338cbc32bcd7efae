import { mainPhone, STAFF } from '../../backend/dealers/sample-data'

// Who can sign in, and what each finds there. The sample data of backend/ tell more.

/** Has ordered, written, saved and asked a lot: every list goes over several pages. */
export const ALEXEY = 'alexey@example.com'
/** A buyer with little behind him. */
export const TIMUR = 'timur@example.com'
/** Arranges the transport of a car himself, with the dealer who sells it. */
export const OMAR = 'omar@example.com'
export const DEALER_OF_OMAR = mainPhone(3)
/** The shop that the two buy from, with most of the cars. */
export const DEALER = mainPhone(1)
/** Looks after the cars there. */
export const STAFF_OF_DEALER = STAFF[1]!.phone

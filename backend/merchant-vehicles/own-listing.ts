/*
 * Loads a listing for merchant code that is about to change it, and throws when the change may not
 * go ahead. The functions build on each other: the first checks the shop, the next adds that no
 * order holds the car, the last that it is unsold. Removal needs only the middle one, so a sold
 * car can be removed but not edited.
 */
import type { AuditStatus, ListingStatus } from '../../src/api/vehicles'
import { notFound, refusal } from '../core/failures'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { SOLD } from '../used-cars/trade'

interface OwnListing {
  id: number
  /** Texts in three languages, as JSON. */
  title: string
  description: string
  status: ListingStatus
  auditStatus: AuditStatus
  /**
   * Zero passes freeListing; any other number makes it refuse.
   */
  lockedBy: number
  publisherId: number
  transferCount: number | null
  keyCount: number | null
}

/** A listing of the caller's shop. */
export function ownListing({ db, user }: Call<User>, id: number): OwnListing {
  // Another shop's listing fails exactly like an unknown id. So does a removed one, whose dealerId
  // is null and equals nothing.
  const listing = db.one<OwnListing>(
    `select id, title, description, status, auditStatus, lockedBy, publisherId, transferCount, keyCount
     from vehicles
     where id = :id and dealerId = :dealerId`,
    { id, dealerId: user.dealerId },
  )
  if (!listing) throw notFound()
  return listing
}

/** One that no order holds. */
export function freeListing(call: Call<User>, id: number): OwnListing {
  const listing = ownListing(call, id)
  if (listing.lockedBy)
    throw refusal(
      '该车辆正在交易中，暂时不能修改或下架',
      'This car is in an open order, so its listing cannot be changed',
      'Автомобиль занят заказом, изменить объявление сейчас нельзя',
    )
  return listing
}

/** One that can still be sold. */
export function unsoldListing(call: Call<User>, id: number): OwnListing {
  const listing = freeListing(call, id)
  if (listing.status === SOLD)
    throw refusal('该车辆已售出', 'This car is sold', 'Этот автомобиль продан')
  return listing
}

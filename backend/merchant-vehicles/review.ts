/*
 * Puts a listing under review and settles it later. sendToReview sets auditStatus to 0 and plans
 * the event, which judges the listing by its VIN alone, stores 1 for passed or -1 for refused, and
 * then notifies a member of the shop. The stored auditStatus links the two halves, so the event
 * acts only on a listing that still waits.
 */
import type { AuditStatus, ListingStatus } from '../../src/api/vehicles'
import { memberOrOwner } from '../accounts/users'
import { plan, type LaterEvent } from '../core/later'
import type { Call } from '../core/route'
import { texts } from '../core/texts'
import type { User } from '../core/who'
import { about, notify } from '../notices/notify'
import { looksLikeVin } from '../used-cars/vin'

const SECONDS = 20

interface SubmittedListing {
  id: number
  dealerId: number
  title: string
  vin: string
  status: ListingStatus
  auditStatus: AuditStatus
}

const BAD_VIN = texts(
  '车架号应为 17 位字母和数字，不含 I、O、Q',
  'The VIN must have 17 letters and digits, without I, O and Q',
  'VIN состоит из 17 букв и цифр без I, O и Q',
)
const PASSED = texts('车源审核通过', 'Listing approved', 'Объявление одобрено')
const FAILED = texts('车源审核未通过', 'Listing not approved', 'Объявление отклонено')
const NO_OBJECTION = texts(
  '资料和照片没有问题。',
  'Its details and photos are fine.',
  'Данные и фотографии в порядке.',
)

export const listingIsReviewed: LaterEvent<{ vehicleId: number; userId: number }> = {
  name: 'listing is reviewed',
  run(backend, { vehicleId, userId }) {
    const { db, domains } = backend
    const listing = db.one<SubmittedListing>(
      `select id, dealerId, title, vin, status, auditStatus from vehicles
       where id = :vehicleId and dealerId is not null`,
      { vehicleId },
    )
    // Covers a missing or removed listing too. If two runs are planned for one listing, the first
    // settles it and the second stops here, without another notice.
    if (listing?.auditStatus !== 0) return
    const objection = looksLikeVin(listing.vin) ? undefined : BAD_VIN
    // On approval, status 3 becomes 1 and the car goes on sale, while a 0 set during the review
    // stays 0. The empty object clears the reason of an earlier refusal. A refusal leaves status
    // alone.
    db.update(
      'vehicles',
      vehicleId,
      objection
        ? { auditStatus: -1, rejectReason: objection }
        : { auditStatus: 1, rejectReason: {}, status: listing.status === 3 ? 1 : listing.status },
    )
    const reader = memberOrOwner(backend, listing.dealerId, userId)
    // The verdict is already stored, so only the notice and the simulated buyers are skipped.
    if (!reader) return
    notify(backend, reader.id, {
      type: 'sys_listing',
      title: about(objection ? FAILED : PASSED, JSON.parse(listing.title)),
      content: objection ?? NO_OBJECTION,
      refId: vehicleId,
    })
    // A merchant who has just come in hears from simulated buyers, and so does one with a new car.
    if (!objection) domains.forEach((domain) => domain.userArrives?.(backend, reader.id))
  },
}

/** Hides a listing from buyers until the platform has looked at it. */
export function sendToReview(call: Call<User>, vehicleId: number): void {
  call.db.update('vehicles', vehicleId, { auditStatus: 0 })
  plan(call, listingIsReviewed, { vehicleId, userId: call.user.id }, SECONDS)
}

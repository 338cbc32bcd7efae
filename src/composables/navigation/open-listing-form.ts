import type { DealerVehicleListItem } from '@/api/dealer-vehicles'
import { LISTING_SOLD } from '@/api/vehicles'
import { translate, type MessageKey } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { openPage } from '@/platform/pages/navigation'
import { PERMISSION_EDIT, PERMISSION_PUBLISH, sessionUserId } from '@/stores/session'
import { PAGE_VEHICLE_PUBLISH } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { requirePermission } from '../actions/require-permission'
import { markPlace } from './mark-place'

type Listing = Pick<
  DealerVehicleListItem,
  'id' | 'status' | 'locked' | 'auditStatus' | 'publisherId'
>

/** Why a merchant's car cannot be changed, whoever would do it; "" when it can. */
export function listingLockReason({ status, locked }: Listing): MessageKey | '' {
  if (status === LISTING_SOLD) return 'merchantGoods.errSold'
  return locked ? 'merchantGoods.errLocked' : ''
}

/** The right that it takes to change a merchant's car: until its review, whoever has published it can correct it. */
export const listingPermission = ({ auditStatus, publisherId }: Listing) =>
  auditStatus === 0 && publisherId === sessionUserId.value ? PERMISSION_PUBLISH : PERMISSION_EDIT

/**
 * Opens the form that changes a merchant's car. Where the platform would refuse what is typed there, the merchant is told
 * why, and no form opens.
 */
export async function openListingForm(listing: Listing): Promise<void> {
  const isStillHere = markPlace()
  if (!(await requirePermission(listingPermission(listing)))) return
  const lockReason = listingLockReason(listing)
  if (lockReason) return showToast(translate(lockReason))
  // After a second tap, or when the user has gone elsewhere meanwhile, no page may open on top.
  if (isStillHere()) await openPage(pageUrl(PAGE_VEHICLE_PUBLISH, { id: listing.id }))
}

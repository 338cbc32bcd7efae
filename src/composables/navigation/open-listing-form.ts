import type { DealerVehicleListItem } from '@/api/dealer-vehicles'
import { LISTING_SOLD } from '@/api/vehicles'
import { translate, type MessageKey } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { openPage } from '@/platform/pages/navigation'
import { PERMISSION_EDIT } from '@/stores/session'
import { PAGE_VEHICLE_PUBLISH } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { requirePermission } from '../actions/require-permission'
import { markPlace } from './mark-place'

type Listing = Pick<DealerVehicleListItem, 'id' | 'status' | 'locked'>

/** Why a merchant's car cannot be changed, whoever would do it; "" when it can. */
export function listingLockReason({ status, locked }: Omit<Listing, 'id'>): MessageKey | '' {
  if (status === LISTING_SOLD) return 'merchantGoods.errSold'
  return locked ? 'merchantGoods.errLocked' : ''
}

/**
 * Opens the form that changes a merchant's car. Where the platform would refuse what is typed there, the merchant is told
 * why, and no form opens.
 */
export async function openListingForm({ id, ...state }: Listing): Promise<void> {
  const isStillHere = markPlace()
  if (!(await requirePermission(PERMISSION_EDIT))) return
  const lockReason = listingLockReason(state)
  if (lockReason) return showToast(translate(lockReason))
  // After a second tap, or when the user has gone elsewhere meanwhile, no page may open on top.
  if (isStillHere()) await openPage(pageUrl(PAGE_VEHICLE_PUBLISH, { id }))
}

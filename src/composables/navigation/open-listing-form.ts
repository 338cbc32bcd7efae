import type { DealerVehicleListItem } from '@/api/dealer-vehicles'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { openPage } from '@/platform/pages/navigation'
import { pageStack } from '@/platform/pages/page-stack'
import { PERMISSION_EDIT } from '@/stores/session'
import { PAGE_VEHICLE_PUBLISH } from '@/utils/page-paths'
import { pageUrl } from '@/utils/page-url'
import { requirePermission } from '../actions/require-permission'

const STATUS_SOLD = 2

/**
 * Opens the form that changes a merchant's car. Where the platform would refuse what is typed there, the merchant is told
 * why, and no form opens.
 */
export async function openListingForm({
  id,
  status,
  locked,
}: Pick<DealerVehicleListItem, 'id' | 'status' | 'locked'>): Promise<void> {
  const askedFrom = pageStack().at(-1)
  if (!(await requirePermission(PERMISSION_EDIT))) return
  if (status === STATUS_SOLD) return showToast(translate('merchantGoods.errSold'))
  if (locked) return showToast(translate('merchantGoods.errLocked'))
  // After a second tap, or when the user has gone elsewhere meanwhile, no page may open on top.
  if (pageStack().at(-1) === askedFrom) await openPage(pageUrl(PAGE_VEHICLE_PUBLISH, { id }))
}

import type { PermissionCode } from '@/api/auth'
import { openNewListing } from '@/composables/navigation/open-new-listing'
import type { MessageKey } from '@/locale/locale'
import { openPage } from '@/platform/pages/navigation'
import { PERMISSION_PUBLISH, PERMISSION_SERVICE_PRODUCT } from '@/stores/session'
import { PAGE_MERCHANT_SUB_ACCOUNTS } from '@/utils/page-paths'

/** A short way from the home. */
export interface MerchantAppEntry {
  key: string
  labelKey: MessageKey
  icon: string
  /** As that of `app-icon`. */
  font: 'nuv' | 'app'
  /** Where it leads, when not to a part of the goods tab. */
  open?: () => unknown
  goodsSub?: 'vehicle' | 'service'
  /** Only for who has the permission. */
  perm?: PermissionCode
  /** Only for the owner of the shop. */
  mainOnly?: boolean
}

export const MERCHANT_APPS: readonly MerchantAppEntry[] = [
  {
    key: 'publish',
    labelKey: 'merchantHome.appPublish',
    icon: 'plus-circle',
    font: 'nuv',
    open: openNewListing,
    perm: PERMISSION_PUBLISH,
  },
  {
    key: 'goods',
    labelKey: 'merchantHome.appGoods',
    icon: 'car',
    font: 'app',
    goodsSub: 'vehicle',
  },
  {
    key: 'service',
    labelKey: 'merchantHome.appService',
    icon: 'wrench',
    font: 'app',
    goodsSub: 'service',
    perm: PERMISSION_SERVICE_PRODUCT,
  },
  {
    key: 'subAccount',
    labelKey: 'merchantHome.appSubAccount',
    icon: 'user-group',
    font: 'nuv',
    open: () => openPage(PAGE_MERCHANT_SUB_ACCOUNTS),
    mainOnly: true,
  },
]

/** Those that an account may use. */
export const filterMerchantApps = (
  isMainAccount: boolean,
  permissions: readonly PermissionCode[],
): MerchantAppEntry[] =>
  MERCHANT_APPS.filter(
    ({ mainOnly, perm }) => (!mainOnly || isMainAccount) && (!perm || permissions.includes(perm)),
  )

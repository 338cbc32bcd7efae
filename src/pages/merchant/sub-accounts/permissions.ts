import type { PermissionCode } from '@/api/auth'
import type { MessageKey } from '@/locale/locale'
import {
  PERMISSION_CONTRACT_SIGN,
  PERMISSION_EDIT,
  PERMISSION_ORDER_MANAGE,
  PERMISSION_PUBLISH,
  PERMISSION_SERVICE_PRODUCT,
  PERMISSION_SHOP,
} from '@/stores/session'

interface PermissionOption {
  value: PermissionCode
  descKey: MessageKey
}

/** What the owner of a shop can let staff do. */
export const SUBACCOUNT_PERMISSIONS: readonly PermissionOption[] = [
  {
    value: PERMISSION_PUBLISH,
    descKey: 'merchantSubAccounts.permPublishDesc',
  },
  {
    value: PERMISSION_EDIT,
    descKey: 'merchantSubAccounts.permEditDesc',
  },
  {
    value: PERMISSION_SHOP,
    descKey: 'merchantSubAccounts.permShopDesc',
  },
  {
    value: PERMISSION_ORDER_MANAGE,
    descKey: 'merchantSubAccounts.permOrderDesc',
  },
  {
    value: PERMISSION_CONTRACT_SIGN,
    descKey: 'merchantSubAccounts.permContractSignDesc',
  },
  {
    value: PERMISSION_SERVICE_PRODUCT,
    descKey: 'merchantSubAccounts.permServiceProductDesc',
  },
]

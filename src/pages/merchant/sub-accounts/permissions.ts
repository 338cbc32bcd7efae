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
  labelKey: MessageKey
  descKey: MessageKey
}

/** What the owner of a shop can let staff do. */
export const SUBACCOUNT_PERMISSIONS: readonly PermissionOption[] = [
  {
    value: PERMISSION_PUBLISH,
    labelKey: 'merchantSubAccounts.permPublish',
    descKey: 'merchantSubAccounts.permPublishDesc',
  },
  {
    value: PERMISSION_EDIT,
    labelKey: 'merchantSubAccounts.permEdit',
    descKey: 'merchantSubAccounts.permEditDesc',
  },
  {
    value: PERMISSION_SHOP,
    labelKey: 'merchantSubAccounts.permShop',
    descKey: 'merchantSubAccounts.permShopDesc',
  },
  {
    value: PERMISSION_ORDER_MANAGE,
    labelKey: 'merchantSubAccounts.permOrder',
    descKey: 'merchantSubAccounts.permOrderDesc',
  },
  {
    value: PERMISSION_CONTRACT_SIGN,
    labelKey: 'merchantSubAccounts.permContractSign',
    descKey: 'merchantSubAccounts.permContractSignDesc',
  },
  {
    value: PERMISSION_SERVICE_PRODUCT,
    labelKey: 'merchantSubAccounts.permServiceProduct',
    descKey: 'merchantSubAccounts.permServiceProductDesc',
  },
]

import type { PermissionCode } from '@/api/auth'
import { translate, type MessageKey } from '@/locale/locale'

/** What each permission is called, where it is granted and where it is missing. */
export const PERMISSION_NAMES: Readonly<Record<PermissionCode, MessageKey>> = {
  publish: 'merchantSubAccounts.permPublish',
  edit: 'merchantSubAccounts.permEdit',
  shop: 'merchantSubAccounts.permShop',
  order_manage: 'merchantSubAccounts.permOrder',
  contract_sign: 'merchantSubAccounts.permContractSign',
  service_product: 'merchantSubAccounts.permServiceProduct',
}

/** Tells a member of staff what the shop's owner has not granted. */
export const missingPermissionText = (code: PermissionCode): string =>
  translate('common.noPermDesc', [translate(PERMISSION_NAMES[code])])

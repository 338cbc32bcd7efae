import type { PermissionCode } from '@/api/auth'
import { toggleCode } from '@/components/choice-chips/toggle-code'
import type { MessageKey } from '@/locale/locale'
import {
  PERMISSION_CONTRACT_SIGN,
  PERMISSION_EDIT,
  PERMISSION_ORDER_MANAGE,
  PERMISSION_PUBLISH,
  PERMISSION_SERVICE_PRODUCT,
  PERMISSION_SHOP,
} from '@/stores/session'

/** Contracts are signed in an order, which only that right opens. */
export const withOrders = (codes: readonly PermissionCode[]): readonly PermissionCode[] =>
  codes.includes(PERMISSION_CONTRACT_SIGN) && !codes.includes(PERMISSION_ORDER_MANAGE)
    ? [...codes, PERMISSION_ORDER_MANAGE]
    : codes

/** Ticks or unticks a right, with the one that goes with it. */
export function togglePermission(
  codes: readonly PermissionCode[],
  code: PermissionCode,
): readonly PermissionCode[] {
  const toggled = toggleCode(codes, code)
  return code === PERMISSION_ORDER_MANAGE && !toggled.includes(code)
    ? toggled.filter((other) => other !== PERMISSION_CONTRACT_SIGN)
    : withOrders(toggled)
}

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

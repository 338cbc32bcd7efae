import type { PermissionCode } from '@/api/auth'
import { toggleCode } from '@/components/choice-chips/toggle-code'
import type { MessageKey } from '@/locale/locale'
import { PERMISSION_CONTRACT_SIGN, PERMISSION_ORDER_MANAGE } from '@/stores/session'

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

/** In the order in which they are shown. */
const DESCRIPTIONS: Record<PermissionCode, MessageKey> = {
  publish: 'merchantSubAccounts.permPublishDesc',
  edit: 'merchantSubAccounts.permEditDesc',
  shop: 'merchantSubAccounts.permShopDesc',
  order_manage: 'merchantSubAccounts.permOrderDesc',
  contract_sign: 'merchantSubAccounts.permContractSignDesc',
  service_product: 'merchantSubAccounts.permServiceProductDesc',
}

/** What the owner of a shop can let staff do. */
export const SUBACCOUNT_PERMISSIONS = (Object.keys(DESCRIPTIONS) as PermissionCode[]).map(
  (value) => ({ value, descKey: DESCRIPTIONS[value] }),
)

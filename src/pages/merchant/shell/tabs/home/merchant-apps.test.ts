/*
 * Checks which short ways an account gets, given whether it owns the shop and what it is
 * permitted; the result must keep the order of the table.
 */
import { expect, test, vi } from 'vitest'
import type { PermissionCode } from '@/api/auth'
import { filterMerchantApps } from './merchant-apps'

vi.mock('@/platform/pages/navigation', () => ({ openPage: vi.fn() }))

// "order_manage" opens no entry here, and being the owner does not replace a missing permission:
// "service" stays away without "service_product".
test.each<[string, boolean, PermissionCode[], string]>([
  ['staff without permissions', false, [], 'goods'],
  ['staff who publish', false, ['publish', 'order_manage'], 'publish goods'],
  ['staff for services', false, ['service_product'], 'goods service'],
  [
    'an owner with everything',
    true,
    ['publish', 'service_product'],
    'publish goods service subAccount',
  ],
  ['an owner whose list lacks services', true, ['publish'], 'publish goods subAccount'],
])('the short ways of %s', (_, isMainAccount, permissions, keys) => {
  const apps = filterMerchantApps(isMainAccount, permissions)
  expect(apps.map(({ key }) => key).join(' ')).toBe(keys)
})

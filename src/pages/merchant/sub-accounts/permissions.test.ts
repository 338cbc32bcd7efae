/*
 * Checks that signing contracts brings order management along, and that taking order management
 * away takes signing with it.
 */
import { expect, test } from 'vitest'
import type { PermissionCode } from '@/api/auth'
import { togglePermission } from './permissions'

// New rights go to the end, so the expected lists depend on order.
test.each<[PermissionCode[], PermissionCode, PermissionCode[]]>([
  [['publish'], 'contract_sign', ['publish', 'contract_sign', 'order_manage']],
  [['order_manage'], 'contract_sign', ['order_manage', 'contract_sign']],
  [['publish', 'order_manage', 'contract_sign'], 'order_manage', ['publish']],
  [['order_manage', 'contract_sign'], 'contract_sign', ['order_manage']],
])('%j and a tap on %s give %j', (before, tapped, after) => {
  expect(togglePermission(before, tapped)).toEqual(after)
})

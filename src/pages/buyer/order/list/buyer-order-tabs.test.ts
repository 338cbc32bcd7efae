/*
 * Looks up tabs by full key, by bare status and by text that fits neither, and checks the query
 * that the page loader makes of each.
 */
import { expect, test, vi } from 'vitest'
import { fetchBuyerOrders } from '@/api/orders'
import { findBuyerOrderTab, loadBuyerOrderPage } from './buyer-order-tabs'

vi.mock('@/api/orders', () => ({ fetchBuyerOrders: vi.fn() }))

const paging = { page: 1, pageSize: 20 }

// A bare "PENDING_PAYMENT" is no tab's key, so the first tab with that status takes it, the one
// for vehicles. Text without a tab leads to an unfiltered query.
test.each([
  ['all', 'all', {}],
  [
    'PENDING_PAYMENT',
    'PENDING_PAYMENT@vehicleLine',
    { status: 'PENDING_PAYMENT', orderType: 'used_car,new_car' },
  ],
  [
    'PENDING_PAYMENT@service',
    'PENDING_PAYMENT@service',
    { status: 'PENDING_PAYMENT', orderType: 'service' },
  ],
  ['PAID', 'PAID', { status: 'PAID' }],
  ['DELIVERED', undefined, {}],
  ['', undefined, {}],
])('"%s" leads to the tab %s', async (wanted, key, query) => {
  expect(findBuyerOrderTab(wanted)?.key).toBe(key)
  await loadBuyerOrderPage(paging, wanted)
  // This comparison takes an undefined property for a missing one, so {} fits though the loader
  // passes status and orderType as undefined.
  expect(fetchBuyerOrders).toHaveBeenLastCalledWith({ ...paging, ...query })
})

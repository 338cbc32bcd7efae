/*
 * Follows a wanted order status from outside to the tab it opens and on to the query sent for that
 * tab.
 */
import { expect, test, vi } from 'vitest'
import { fetchDealerOrders } from '@/api/orders'
import { setPendingOrderStatus } from '@/composables/shell/shell-tabs'
import { loadMerchantOrders, pickMerchantOrderTab } from './merchant-order-tabs'

vi.mock('@/api/orders', () => ({ fetchDealerOrders: vi.fn() }))

const paging = { page: 1, pageSize: 20 }

test.each([
  ['PAID', 'PAID', { status: 'PAID' }],
  ['PAID_OUT', 'all', {}],
  ['', 'all', {}],
])('asked for "%s", the tab opens on %s', async (wanted, tab, query) => {
  setPendingOrderStatus(wanted)
  expect(pickMerchantOrderTab()).toBe(tab)
  // The first pick has used up the wish, so a second one falls back to all orders.
  expect(pickMerchantOrderTab()).toBe('all')
  await loadMerchantOrders(paging, tab)
  expect(fetchDealerOrders).toHaveBeenLastCalledWith({ ...paging, ...query })
})

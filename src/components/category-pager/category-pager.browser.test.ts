/*
 * Checks that the pager, having failed to load its categories for want of a network, fetches them
 * again at the browser's `online` event.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { ApiError, NETWORK_ERROR_CODE } from '@/api/api-error'
import { fetchCategories } from '@/api/dictionaries'
import { mount } from '@/testing/mount'
import CategoryPager from './category-pager.vue'

vi.mock('@/api/dictionaries')

test('categories that found no network come when it is back', async () => {
  // The first request fails with the network code, and each later one succeeds.
  vi.mocked(fetchCategories)
    .mockRejectedValueOnce(new ApiError(NETWORK_ERROR_CODE, ''))
    .mockResolvedValue({ list: [{ id: 3, name: 'Prices' }] } as never)
  mount(CategoryPager, { type: 'article' })
  const tabs = page.getByRole('tab')
  await expect.poll(() => vi.mocked(fetchCategories).mock.settledResults).toHaveLength(1)
  // One tab is there even without any category.
  expect(tabs.elements()).toHaveLength(1)
  window.dispatchEvent(new Event('online'))
  await expect.poll(() => tabs.elements().map((tab) => tab.textContent)).toContain('Prices')
})

import { expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import { hasPermission } from '@/stores/session'
import { askOrderSide } from './order-side'

vi.mock('@/stores/session', () => ({
  hasPermission: vi.fn(),
  knownUserId: vi.fn(),
  PERMISSION_ORDER_MANAGE: 'order_manage',
}))

const sold = async () => 'sold'
const bought = async () => 'bought'
const failing = (code: number) => () => Promise.reject(new ApiError(code, ''))

test('a merchant reads an order as its seller, else as its buyer', async () => {
  vi.mocked(hasPermission).mockReturnValue(true)
  expect(await askOrderSide(sold, bought)).toBe('sold')
  expect(await askOrderSide(failing(65), bought)).toBe('bought')
  // Without an answer nobody knows.
  await expect(askOrderSide(failing(-1), bought)).rejects.toMatchObject({ code: -1 })
})

test('staff who do not look after the orders of their shop read what they have bought', async () => {
  vi.mocked(hasPermission).mockReturnValue(false)
  expect(await askOrderSide(failing(403), bought)).toBe('bought')
})

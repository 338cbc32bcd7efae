/*
 * Signs a contract through the composable while the mocked backend changes the order between
 * loading and signing. A signature must go only to the terms that were loaded last, so the first
 * try is turned down and reloads, and the second goes through.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { fetchBuyerOrderContracts, signBuyerContract } from '@/api/contracts'
import { fetchBuyerOrder } from '@/api/orders'
import { showToast } from '@/platform/device/toast'
import { useContractSign } from './use-contract-sign'

vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn(), hideToast: vi.fn() }))
vi.mock('@/composables/loading/lacks-user', () => ({ lacksUser: () => false }))
vi.mock('@/api/orders', () => ({ fetchBuyerOrder: vi.fn() }))
vi.mock('@/api/contracts', () => ({
  fetchBuyerOrderContracts: vi.fn(),
  signBuyerContract: vi.fn(),
}))

/** What the backend holds from now on. */
function drawUp(amount: number, contractNo: string) {
  const documents = [{ documentType: 'CONTRACT', status: 'unsigned', contractNo }]
  vi.mocked(fetchBuyerOrder).mockResolvedValue({ orderNo: 'VM7', amount } as never)
  vi.mocked(fetchBuyerOrderContracts).mockResolvedValue({ list: documents } as never)
}

test('who looks at a contract that has changed signs neither the old one nor the new', async () => {
  drawUp(30_000, 'VM7-C1')
  // The scope owns the computed values and watchers, since no component is there to do so.
  const { loader, toSign, sign } = effectScope().run(() => useContractSign(7))!
  await loader.load()

  drawUp(31_000, 'VM7-C2')
  // sign() reads the order anew and compares amount and contract number: 31000 with VM7-C2 against
  // the loaded 30000 with VM7-C1. They differ, so nothing is sent.
  expect(await sign('data:image/png;base64,AA==')).toBe(false)
  expect(signBuyerContract).not.toHaveBeenCalled()
  expect(showToast).toHaveBeenCalledWith('buyerOrderSign.changed', expect.anything())
  expect(toSign.value?.contractNo).toBe('VM7-C2')

  // The refusal has refreshed the record, so both sides now hold 31000 and VM7-C2.
  expect(await sign('data:image/png;base64,AA==')).toBe(true)
  expect(signBuyerContract).toHaveBeenCalledOnce()
})

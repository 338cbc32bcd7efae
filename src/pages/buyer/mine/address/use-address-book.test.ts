/*
 * Checks that the address book makes an address the default with its latest stored fields, not
 * with those on the screen. Requests are replaced by mocks, while the rest of the address module
 * stays real.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { fetchPartnerAddresses, PartnerAddress, updatePartnerAddress } from '@/api/addresses'
import { ApiError, NETWORK_ERROR_CODE } from '@/api/api-error'
import { addressBodyOf } from './address-values'
import { useAddressBook } from './use-address-book'

vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/platform/device/dialler', () => ({ dialNumber: vi.fn() }))
vi.mock('@/api/addresses', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  fetchPartnerAddresses: vi.fn(),
  updatePartnerAddress: vi.fn(),
}))
vi.mock('@/stores/session', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  isGuest: (await import('vue')).ref(false),
}))

test('an address becomes the default as it is stored by now, and not at all while that cannot be told', async () => {
  const shown = { ...PartnerAddress, id: 7, phone: '+996 555 01' }
  const saved = { ...shown, phone: '+996 555 02' }
  const newer = { ...shown, phone: '+996 555 03' }
  // The one good answer serves the first load; every later fetch fails unless a test queues
  // another answer.
  vi.mocked(fetchPartnerAddresses)
    .mockRejectedValue(new ApiError(NETWORK_ERROR_CODE, ''))
    .mockResolvedValueOnce({ list: [shown] })
  const book = effectScope().run(useAddressBook)!
  await book.list.load()
  await book.save(() => Promise.resolve(saved))
  // The refresh after saving has failed, so this row can only come from what the save returned.
  expect(book.list.rows.value).toEqual([saved])

  expect(await book.setDefault(saved)).toBe(false)
  expect(updatePartnerAddress).not.toHaveBeenCalled()
  vi.mocked(fetchPartnerAddresses).mockResolvedValueOnce({ list: [newer] })
  expect(await book.setDefault(saved)).toBe(true)
  // The phone ending in 03 is sent, although the caller passed the one ending in 02.
  expect(updatePartnerAddress).toHaveBeenCalledExactlyOnceWith(7, addressBodyOf(newer, true))
})

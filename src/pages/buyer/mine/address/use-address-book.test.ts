import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { fetchPartnerAddresses, PartnerAddress, updatePartnerAddress } from '@/api/addresses'
import { ApiError, NETWORK_ERROR_CODE } from '@/api/api-error'
import { useAddressBook } from './use-address-book'
import { useAddressForm } from './use-address-form'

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

test('an address that becomes the default is the one last saved, also when the book could not be read since', async () => {
  const stored = { ...PartnerAddress, id: 7, phone: '+996 555 01' }
  vi.mocked(fetchPartnerAddresses)
    .mockRejectedValue(new ApiError(NETWORK_ERROR_CODE, ''))
    .mockResolvedValueOnce({ list: [stored] })
    .mockResolvedValueOnce({ list: [stored] })
  const { book, form } = effectScope().run(() => {
    const book = useAddressBook()
    return { book, form: useAddressForm(book.save) }
  })!
  await book.list.load()

  form.openEdit(stored)
  await form.submit({ ...form.opening.value.address, phoneNo: '555 02' })
  await book.setDefault(book.list.rows.value[0]!)
  expect(vi.mocked(updatePartnerAddress).mock.lastCall).toMatchObject([
    7,
    { phone: '+996 555 02', isDefault: true },
  ])
})

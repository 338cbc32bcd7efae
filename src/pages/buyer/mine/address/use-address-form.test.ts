/*
 * Checks what the address form sends when the stored address has changed since the form was
 * opened. The form starts from one version, the mocked fetch returns a newer one, and the update
 * must combine them. Fields that only make sense together are taken from the same side.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { fetchPartnerAddresses, PartnerAddress, updatePartnerAddress } from '@/api/addresses'
import { ApiError, NETWORK_ERROR_CODE } from '@/api/api-error'
import { addressBodyOf, type AddressFormValues } from './address-values'
import { useAddressForm } from './use-address-form'

vi.mock('@/api/addresses', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  fetchPartnerAddresses: vi.fn(),
  updatePartnerAddress: vi.fn(),
}))

const MOSCOW = { countryCode: 'RUS000000', cityCode: 'RU-MOW', portCode: 'RUMOW' }
const ALMATY = { countryCode: 'KAZ000000', cityCode: 'KZ-ALA', portCode: 'KZALA' }
const SHOWN: PartnerAddress = {
  ...{ ...PartnerAddress, ...MOSCOW, id: 7, address: '2 Arbat Street' },
  ...{ consignee: 'Boris', phone: '+7 900 111', remark: 'Ring twice' },
}
/** What another phone has made of it since. */
const NEWER: PartnerAddress = {
  ...{ ...SHOWN, ...ALMATY, address: '1 Abay Avenue' },
  ...{ consignee: 'Wang', phone: '+86 138 000', remark: 'Call first' },
}

/**
 * Opens the form on the shown address, submits it with the typed changes and tells whether the
 * sheet is still open. A failed store becomes false, which keeps the sheet open, so false from
 * here means that it was saved.
 */
async function edit(typed: Partial<AddressFormValues>) {
  const form = effectScope().run(() =>
    useAddressForm((store) =>
      store().then(
        () => true,
        () => false,
      ),
    ),
  )!
  form.openEdit(SHOWN)
  await form.submit({ ...form.opening.value.values, ...typed })
  return form.sheetShow.value
}

// One changed digit brings "Boris" along, since person and phone are one unit, while the newer
// place and remark stay. A changed port likewise brings its country, city and street. The remark
// stands alone.
test.each<[string, Partial<AddressFormValues>, Partial<PartnerAddress>]>([
  ['a digit of the phone', { phoneNo: '900 112' }, { consignee: 'Boris', phone: '+7 900 112' }],
  ['the port', { portCode: 'RULED' }, { ...MOSCOW, portCode: 'RULED', address: '2 Arbat Street' }],
  ['the remark', { remark: '' }, { remark: '' }],
])('whoever changes %s keeps what another phone has saved of the rest', async (_, typed, kept) => {
  vi.mocked(fetchPartnerAddresses).mockResolvedValueOnce({ list: [NEWER] })
  expect(await edit(typed)).toBe(false)
  const body = addressBodyOf({ ...NEWER, ...kept }, false)
  expect(vi.mocked(updatePartnerAddress).mock.lastCall).toEqual([7, body])
})

test('an address that cannot be read anew is not written over, and the form stays', async () => {
  // The mock is shared with the tests above, whose calls would otherwise count here.
  vi.mocked(updatePartnerAddress).mockClear()
  vi.mocked(fetchPartnerAddresses).mockRejectedValueOnce(new ApiError(NETWORK_ERROR_CODE, ''))
  expect(await edit({ remark: '' })).toBe(true)
  expect(updatePartnerAddress).not.toHaveBeenCalled()
})

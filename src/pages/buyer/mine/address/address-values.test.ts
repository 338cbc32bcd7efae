/*
 * Checks the way of an address from storage into its form and back into a request body, along with
 * its search text, its copied text and the order in which missing fields are asked for. Phones get
 * the closest look, because they are split into dial code and number for editing and joined again
 * for saving.
 */
import { expect, test } from 'vitest'
import { PartnerAddress } from '@/api/addresses'
import {
  addressCopyText,
  addressSearchText,
  bodyOf,
  emptyFormValues,
  formValuesFromAddress,
  missingFieldKey,
} from './address-values'

/**
 * The spread supplies the defaults of the remaining fields, such as an empty company name.
 */
const STORED: PartnerAddress = {
  ...PartnerAddress,
  id: 7,
  countryCode: 'KGZ000000',
  countryName: 'Kyrgyzstan',
  cityCode: 'KG-OSS',
  cityName: 'Osh',
  portCode: 'KGFRU',
  portName: 'Bishkek',
  consignee: 'Aibek',
  phone: '+996 555 01',
  address: '1 Lenin Street',
  remark: 'Ring twice',
}

// Saving puts one blank after an offered dial code, so "+861380000" becomes "+86 1380000". "+351"
// is not offered: the code stays empty and the number is kept whole.
test.each([
  ['+86 138 0000', '+86', '138 0000', '+86 138 0000'],
  ['+861380000', '+86', '1380000', '+86 1380000'],
  ['+998 90 1', '+998', '90 1', '+998 90 1'],
  ['8 800 555', '', '8 800 555', '8 800 555'],
  ['+351 21 1', '', '+351 21 1', '+351 21 1'],
  ['+7', '+7', '', '+7'],
])('the phone %j is edited as %j and %j', (phone, dialCode, phoneNo, saved) => {
  const values = formValuesFromAddress({ ...STORED, phone })
  expect(values).toMatchObject({ dialCode, phoneNo })
  expect(bodyOf(values).phone).toBe(saved)
})

// The leading blank matters: the number is trimmed before its "+" is looked for.
test('a pasted number keeps its own dial code, whatever is picked beside it', () => {
  const values = { ...emptyFormValues(), dialCode: '+86', phoneNo: ' +996 555 01' }
  expect(bodyOf(values).phone).toBe('+996 555 01')
})

test('an address is searched in all that its row shows, and copied as one writes it on a parcel', () => {
  const text = addressSearchText(STORED)
  for (const part of ['lenin', 'kyrgyzstan osh', 'bishkek', 'ring twice', 'aibek', '+996 555'])
    expect(text).toContain(part)
  expect(addressCopyText(STORED)).toBe('Kyrgyzstan Osh\n1 Lenin Street\nAibek +996 555 01')
})

test('a form asks for one thing at a time, the person first', () => {
  const values = emptyFormValues()
  // Each step is assigned onto the same values, so the fields of earlier steps stay filled. A
  // blank phone counts as missing, and a country without a port still asks for the region.
  const steps = [
    [{ consignee: 'Aibek', phoneNo: ' ' }, 'buyerMineAddress.requiredContact'],
    [{ phoneNo: '555 01' }, 'buyerMineAddress.requiredRegion'],
    [{ countryCode: 'KGZ000000' }, 'buyerMineAddress.requiredRegion'],
    [{ portCode: 'KGFRU' }, 'buyerMineAddress.requiredCity'],
    [{ cityCode: 'KG-OSS' }, 'buyerMineAddress.requiredAddress'],
    [{ address: ' 1 Lenin Street ' }, ''],
  ] as const
  for (const [typed, missing] of steps)
    expect(missingFieldKey(Object.assign(values, typed))).toBe(missing)
  // The "+86" comes from the empty form, and the blanks around the street are trimmed. The id and
  // the names of places are not part of the body.
  expect(bodyOf(values)).toEqual({
    ...{ countryCode: 'KGZ000000', provinceCode: '', cityCode: 'KG-OSS', districtCode: '' },
    ...{ portCode: 'KGFRU', consignee: 'Aibek', phone: '+86 555 01', address: '1 Lenin Street' },
    ...{ companyName: '', email: '', remark: '', isDefault: false },
  })
})

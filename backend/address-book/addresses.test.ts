/*
 * Runs the address routes as sample users, each test in a world of its own. `address` builds a
 * payload that passes the checks, and `book` shortens the list to names with a star at the
 * default, so that one expectation shows both order and default. The first test is a chain: each
 * step starts from the list that the one before has left.
 */
import { expect, test } from 'vitest'
import type { AddressPayload } from '../../src/api/addresses'
import { startWorld, type Client } from '../testing/world'

const address = (consignee: string, isDefault: boolean): AddressPayload => ({
  countryCode: 'KAZ000000',
  provinceCode: '',
  cityCode: 'KZ-ALA-ALA',
  districtCode: '',
  portCode: 'KZALA',
  consignee,
  phone: '+7 7010000000',
  address: '1 Dostyk Avenue',
  companyName: '',
  email: '',
  remark: '',
  isDefault,
})

const book = async (client: Client) =>
  (await client('GET /user/partner/addresses')).list.map(({ consignee, isDefault }) =>
    isDefault ? `${consignee} *` : consignee,
  )

test('whatever is saved or removed, one address is the default', async () => {
  const { signIn } = await startWorld()
  const buyer = signIn('timur@example.com')
  const [first] = (await buyer('GET /user/partner/addresses')).list
  const change = (id: number, consignee: string, isDefault: boolean) =>
    buyer('PUT /user/partner/addresses/:id', { id }, address(consignee, isDefault))

  // The only address gives up the default and keeps it all the same, as no other can take it.
  await change(first!.id, 'A', false)
  expect(await book(buyer)).toEqual(['A *'])
  await buyer('POST /user/partner/addresses', address('B', false))
  expect(await book(buyer)).toEqual(['A *', 'B'])
  await buyer('POST /user/partner/addresses', address('C', true))
  // The default comes first, then the newest: B was added after A.
  expect(await book(buyer)).toEqual(['C *', 'B', 'A'])
  const [newest] = (await buyer('GET /user/partner/addresses')).list
  expect(newest).toMatchObject({
    countryName: 'Kazakhstan',
    cityName: 'Almaty',
    portName: 'Almaty',
  })
  // C gives up the default and names no successor. A and B tie, and the lower id wins.
  await change(newest!.id, 'C', false)
  expect(await book(buyer)).toEqual(['A *', 'C', 'B'])
  const stranger = signIn('marina@example.com')
  // This row gets the highest id of the table, so a removal that looked for the newest address
  // without regard to the user would pick it and leave the buyer with no default.
  await stranger('POST /user/partner/addresses', address('M', false))
  await buyer('DELETE /user/partner/addresses/:id', { id: first!.id })
  expect(await book(buyer)).toEqual(['C *', 'B'])

  const gone = { code: 65 }
  const { id } = newest!
  await expect(
    stranger('PUT /user/partner/addresses/:id', { id }, address('X', true)),
  ).rejects.toMatchObject(gone)
  await expect(stranger('DELETE /user/partner/addresses/:id', { id })).rejects.toMatchObject(gone)
})

test('an address names a port that cars are sent to, so that its freight is known', async () => {
  const { signIn } = await startWorld()
  const buyer = signIn('timur@example.com')
  const [first] = (await buyer('GET /user/partner/addresses')).list
  // `constructor` is a name that plain objects inherit, so a careless lookup would take it for a
  // known port.
  for (const portCode of ['', 'XXXXX', 'constructor']) {
    const wrong = { ...address('A', false), portCode }
    const refused = { message: 'Please select a country and an arrival port' }
    await expect(buyer('POST /user/partner/addresses', wrong)).rejects.toMatchObject(refused)
    await expect(
      buyer('PUT /user/partner/addresses/:id', { id: first!.id }, wrong),
    ).rejects.toMatchObject(refused)
  }
})

test('an address takes as much as a contract has room for', async () => {
  const { signIn } = await startWorld()
  const buyer = signIn('timur@example.com')
  const add = (companyName: string, email: string) =>
    buyer('POST /user/partner/addresses', { ...address('A', false), companyName, email })
  // Both texts are exactly at their limits; the two calls below go one character over, each in one
  // field.
  await add('W'.repeat(255), 'e'.repeat(254))
  await expect(add('W'.repeat(256), '')).rejects.toMatchObject({
    message: 'This text is too long: at most 255 characters',
  })
  await expect(add('', 'e'.repeat(255))).rejects.toMatchObject({ code: 400 })
})

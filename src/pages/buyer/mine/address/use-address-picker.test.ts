/*
 * Drives the address picker against canned countries, regions and ports, and checks what it
 * offers, what it writes to the address and when it reports the end. openPicker gives every picker
 * its own scope and done mock, but one address can be handed to several in turn. Lists arrive
 * asynchronously, so a test waits for the offers before it picks; the pick then changes the
 * address at once.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, reactive } from 'vue'
import { fetchCountryOptions, fetchGeoChildren, fetchPorts } from '@/api/dictionaries'
import { REGION_TYPE_CITY } from '@/composables/texts/region-tree'
import { addressRegionText, emptyFormValues } from './address-values'
import { useAddressPicker, type PickMode } from './use-address-picker'

vi.mock('@/api/dictionaries')

const OTHER_TOWN = 'buyerMineAddress.otherTown'
/**
 * The picker compares with REGION_TYPE_CITY alone, so whatever has another type counts as a
 * province.
 */
const PROVINCE = { type: 2 }
const CITY = { type: REGION_TYPE_CITY }
/**
 * Children by the code of their parent. MC is left out, so its lookup ends in an empty list.
 */
const TREE: Record<string, object[]> = {
  RU: [{ code: 'PRI', name: 'Primorye', ...PROVINCE }],
  PRI: [{ code: 'VVO', name: 'Vladivostok', ...CITY }],
  KG: [{ code: 'OSS', name: 'Osh', ...CITY }],
}
const named = (...codes: string[]) => codes.map((code) => ({ code, name: code }))

beforeEach(() => {
  vi.mocked(fetchCountryOptions).mockResolvedValue({ list: named('RU', 'KG', 'MC') } as never)
  vi.mocked(fetchGeoChildren).mockImplementation(
    async (query) => ({ list: TREE[query!.parentCode!] ?? [] }) as never,
  )
  vi.mocked(fetchPorts).mockResolvedValue({ list: [{ portCode: 'P', portName: '' }] } as never)
})

function openPicker(mode: PickMode, address = reactive(emptyFormValues())) {
  const done = vi.fn()
  const picker = effectScope().run(() =>
    useAddressPicker(mode, () => address, {
      // Merged into the object that the picker reads, so the next level is loaded for the code
      // just picked.
      change: (fields) => Object.assign(address, fields),
      done,
    }),
  )!
  const offers = (...labels: string[]) =>
    expect.poll(() => picker.options.value.map(({ label }) => label)).toEqual(labels)
  return { address, picker, offers, done }
}

test('a region is picked level by level; another country clears all below, the same one nothing', async () => {
  const { address, picker, offers, done } = openPicker('region')
  await offers('RU', 'KG', 'MC')
  picker.pick('RU', 'Russia')
  await offers('Primorye')
  picker.pick('PRI', 'Primorye')
  await offers('Vladivostok', OTHER_TOWN)
  expect(picker.path.value).toEqual(['Russia', 'Primorye'])
  picker.pick('VVO', 'Vladivostok')
  await expect.poll(() => done).toHaveBeenCalledOnce()
  // Set by hand to show that the port survives picking RU again and is cleared with KG.
  address.portCode = 'P'

  const again = openPicker('region', address)
  await again.offers('RU', 'KG', 'MC')
  again.picker.pick('RU', 'Russia')
  await again.offers('Primorye')
  expect([addressRegionText(address), address.portCode]).toEqual([
    'Russia Primorye Vladivostok',
    'P',
  ])

  const other = openPicker('region', address)
  await other.offers('RU', 'KG', 'MC')
  other.picker.pick('KG', 'Kyrgyzstan')
  // It has cities and no provinces.
  await other.offers('Osh', OTHER_TOWN)
  expect([addressRegionText(address), address.portCode]).toEqual(['Kyrgyzstan', ''])
  // It has no districts, and no name that an address could show.
  other.picker.pick('OTHER', OTHER_TOWN)
  await expect.poll(() => other.done).toHaveBeenCalledOnce()
  expect([addressRegionText(address), address.cityCode]).toEqual(['Kyrgyzstan', 'OTHER'])
})

// With no country yet, the starting +86 gives way to the country's code, unless the number is a
// Chinese mobile: 0555 12 34 56 gets +996, 138 0013 8000 keeps +86.
test.each([
  ['', 'KGZ000000', '+996'],
  ['', 'KAZ000000', '+7'],
  ['', 'MCO000000', ''],
  ['0555 12 34 56', 'KGZ000000', '+996'],
  ['138 0013 8000', 'KGZ000000', '+86'],
])(
  'beside the number %j stands, once %s is picked, the dial code %j',
  async (phoneNo, country, dialCode) => {
    const { address, picker, offers } = openPicker('region')
    await offers('RU', 'KG', 'MC')
    address.phoneNo = phoneNo
    picker.pick(country, country)
    expect(address.dialCode).toBe(dialCode)
  },
)

test('a country without regions ends the choice', async () => {
  const { picker, offers, done } = openPicker('region')
  await offers('RU', 'KG', 'MC')
  picker.pick('MC', 'Monaco')
  await expect.poll(() => done).toHaveBeenCalledOnce()
})

test('there is no port without a country', async () => {
  const { address, picker, offers } = openPicker('port')
  // The options are empty while loading, too, so the empty list proves nothing before the load is
  // over.
  await expect.poll(() => picker.loading.value).toBe(false)
  await offers()
  address.countryCode = 'RU'
  const withCountry = openPicker('port', address)
  await withCountry.offers('P')
  // A port has no level below it, so done is called within pick and needs no polling.
  withCountry.picker.pick('P', 'Port')
  expect([address.portName, withCountry.done.mock.calls.length]).toEqual(['Port', 1])
})

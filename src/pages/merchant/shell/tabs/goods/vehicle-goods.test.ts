/*
 * Checks the two pure steps of the vehicle goods: from filter and search to the backend query, and
 * from a backend row to the card shown. Locale and time zone are set beforehand, because the
 * expected texts depend on both.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { DealerVehicleListItem } from '@/api/dealer-vehicles'
import { VehicleLocation } from '@/api/vehicles'
import { setLocale } from '@/locale/locale'
import { setTimeZone } from '@/stores/time-zone'
import { fillHoles } from '@/utils/record'
import { buildVehicleListQuery, toVehicleGoodsCard } from './vehicle-goods'

vi.mock('@/platform/pages/navigation', () => ({ openPage: vi.fn() }))
// The dictionary holds one energy type only, so that a code without a label can be tried as well.
vi.mock('@/composables/texts/dict-labels', async (load) => ({
  ...(await load<object>()),
  dictLabelMap: { value: new Map([['petrol', 'Petrol']]) },
}))

beforeAll(async () => {
  await setLocale('en')
  setTimeZone('Asia/Shanghai')
})

const paging = { page: 2, pageSize: 20 }

// Status 0 must reach the query although it is falsy, an empty search must not, and an unknown
// filter adds no condition.
test.each([
  ['onSale', '', { status: 1 }],
  ['offline', '', { status: 0 }],
  ['pending', '', { auditStatus: 0 }],
  ['rejected', 'L7', { auditStatus: -1, keyword: 'L7' }],
  ['unknown', '', {}],
])('the filter "%s" with the search "%s" asks for %j', (filter, keyword, asked) => {
  expect(buildVehicleListQuery(paging, { filter, keyword })).toEqual({ ...paging, ...asked })
})

/**
 * Fields a test does not name are filled from the class, so each case states only what matters to
 * it.
 */
const vehicle = (known: Partial<DealerVehicleListItem>) => fillHoles(known, DealerVehicleListItem)
const location = fillHoles({ provinceName: 'Zhejiang', cityName: 'Hangzhou' }, VehicleLocation)

test('a row tells what is known of a car, and leaves out the rest', () => {
  const known = {
    ...{ id: 7, title: 'L7', year: 2023, mileage: 3.5, price: 222_900, suggestedPrice: 334_800 },
    ...{ location, energyType: 'petrol,unheard', status: 1 as const },
    createdAt: '2026-10-09T16:20:00+08:00',
  }
  // The mileage counts in units of ten thousand km, so 3.5 reads 35k km; the energy code "unheard"
  // has no label and drops out.
  expect(toVehicleGoodsCard(vehicle(known))).toEqual({
    id: 7,
    coverImage: '',
    title: 'L7',
    metaRows: ['2023 · 35k km', 'Zhejiang Hangzhou · Petrol'],
    priceText: '¥222.9k',
    guideText: 'Guide price ¥334.8k',
    timeText: 'Published at: 2026-10-09 16:20',
    onSale: true,
    isLocked: false,
  })
  // Without year, mileage, place or energy both meta rows are empty and vanish, and a status other
  // than 1 is not on sale.
  expect(toVehicleGoodsCard(vehicle({ status: 3 }))).toMatchObject({
    metaRows: [],
    guideText: '',
    timeText: '',
    onSale: false,
  })
})

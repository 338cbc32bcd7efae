/*
 * Checks the texts a merchant sees for a car: first the tags for combinations of status, audit and
 * lock, then the rows and groups for a car with nothing known and one with a few facts.
 */
import { beforeAll, expect, test } from 'vitest'
import { DealerVehicle } from '@/api/dealer-vehicles'
import { VehicleLocation } from '@/api/vehicles'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import {
  buildGoodsSpecGroups,
  goodsMetaCells,
  goodsOverviewCells,
  goodsStateTags,
} from './goods-view'

// The expected texts are the English ones.
beforeAll(() => setLocale('en'))

// Status 3 with audit -1 gives one tag instead of two, and codes without an entry give none.
test.each([
  [1, 1, false, 'Listed Approved'],
  [1, -1, false, 'Listed Rejected'],
  [3, 0, false, 'Pending review Pending review'],
  [3, -1, false, 'Rejected'],
  [2, 1, true, 'Sold Approved Locked'],
  [9, 9, false, ''],
])(
  'the state %i with the audit %i (locked: %s) is told as "%s"',
  (status, auditStatus, locked, texts) => {
    const tags = goodsStateTags({ status, auditStatus, locked } as DealerVehicle)
    expect(tags.map(({ text }) => text).join(' ')).toBe(texts)
  },
)

test('only what is known of a car is shown', () => {
  const unknown = fillHoles({}, DealerVehicle)
  expect([
    goodsMetaCells(unknown),
    goodsOverviewCells(unknown),
    buildGoodsSpecGroups(unknown),
  ]).toEqual([[], [], []])
  const shanghai = fillHoles({ provinceName: 'Shanghai', cityName: 'Shanghai' }, VehicleLocation)
  // The displacement "0" and the transfer count 0 stand for unknown values here, so neither may
  // appear as a row below.
  const known = fillHoles(
    { brandName: 'Tank', displacement: '0', powerHp: 227, transferCount: 0, location: shanghai },
    DealerVehicle,
  )
  expect(goodsMetaCells(known)).toEqual([{ label: 'City', value: 'Shanghai' }])
  expect(buildGoodsSpecGroups(known)).toEqual([
    { title: 'Basic info', rows: [{ label: 'Brand / Series', value: 'Tank' }] },
    { title: 'Condition & spec', rows: [{ label: 'Horsepower', value: '227' }] },
    { title: 'Location', rows: [{ label: 'Location', value: 'Shanghai' }] },
  ])
})

/*
 * Runs one record with gaps through the identity, band and specification builders in English, and
 * fixes which texts remain.
 */
import { beforeAll, expect, test } from 'vitest'
import { NewCarSpuDetail } from '@/api/new-cars'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { buildNewBandCells, buildNewIdentity, buildNewSpecRows } from './new-head'

beforeAll(() => setLocale('en'))

test('the head tells what is known, and the first highlights stand out', () => {
  const car = fillHoles(
    {
      ...{ brandName: 'BYD', modelName: 'EV', city: 'Chengdu', manufactureDate: '2026-05' },
      ...{ displacement: '0', highlights: ['', 'Roof', 'Camera', 'Seats'] },
    },
    NewCarSpuDetail,
  )
  // The empty highlight goes before tones are given out, so Roof, not the gap, takes the first
  // one.
  expect(buildNewIdentity(car, 3)).toEqual({
    eyebrow: 'BYD',
    name: 'BYD EV',
    meta: 'Chengdu · Built 2026-05 · 3 photos',
    chips: [
      { text: 'Roof', tone: 'hot' },
      { text: 'Camera', tone: 'gold' },
      { text: 'Seats', tone: 'plain' },
    ],
  })
  expect(buildNewBandCells(car)).toEqual([])
  // The displacement of '0' gives no row, and without a series the first row is the brand alone.
  expect(buildNewSpecRows(car).map(({ value }) => value)).toEqual([
    ...['BYD', 'EV', '2026-05', 'Chengdu'],
  ])
})

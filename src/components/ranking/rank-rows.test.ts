/*
 * Checks how ranking entries are ordered and cut, and how a series gets its price text and search
 * words, with English and CNY set so that the texts are fixed.
 */
import { beforeAll, expect, test } from 'vitest'
import { SeriesRankItem } from '@/api/new-cars'
import { setLocale } from '@/locale/locale'
import { setCurrency } from '@/stores/currency'
import { fillHoles } from '@/utils/record'
import { rankByMetric, rankFigure, toSeriesRow } from './rank-rows'

beforeAll(async () => {
  await setLocale('en')
  setCurrency('CNY')
})

// Number 24 has nine views, the twelve other odd ones have one and the even ones none. That makes
// 1 + 12, and seven of the even ones fill the twenty.
test('the most read come first, twenty at most, and equals keep their order', () => {
  const items = Array.from({ length: 25 }, (_, id) => {
    return { id, title: '', coverUrl: '', viewCount: id === 24 ? 9 : id % 2 }
  })
  const rows = rankByMetric(items, 'article')
  expect(rows.map(({ id }) => id)).toEqual([
    ...[24, 1, 3, 5, 7, 9, 11, 13, 15, 17, 19, 21, 23],
    ...[0, 2, 4, 6, 8, 10, 12],
  ])
})

const prices = (minPrice: number, maxPrice: number, suggested: [number, number] = [0, 0]) =>
  fillHoles(
    { minPrice, maxPrice, suggestedMinPrice: suggested[0], suggestedMaxPrice: suggested[1] },
    SeriesRankItem,
  )

// Prices on sale win over suggested ones, but only when both ends are known. Equal ends, or a
// single known one, give one price and no `high`.
test.each([
  [prices(100_000, 200_000, [1, 2]), '¥100k-¥200k', '¥200k'],
  [prices(0, 200_000, [300_000, 400_000]), '¥300k-¥400k', '¥400k'],
  [prices(100_000, 100_000), '¥100k', ''],
  [prices(0, 0, [0, 400_000]), '¥400k', ''],
  [prices(0, 0), '', ''],
])('the price of a series: %#', (series, text, high) => {
  expect(rankFigure(toSeriesRow(series, 'seriesNew'))).toMatchObject({ text, high })
})

test('used cars of a series are searched by brand and series', () => {
  const keywordOf = (name: string, brandName: string) =>
    toSeriesRow(fillHoles({ name, brandName }, SeriesRankItem), 'seriesUsed').keyword
  expect(keywordOf('300', 'Tank')).toBe('Tank 300')
  expect(keywordOf('Tank 300', 'Tank')).toBe('Tank 300')
  // Without a series name there is no keyword, not the brand alone.
  expect(keywordOf('', 'Tank')).toBe('')
})

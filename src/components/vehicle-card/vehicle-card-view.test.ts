/*
 * Builds cards and feed rows from plain records and compares their texts in English. The request
 * module is mocked, so the dictionary loads without a server. Price texts are getters over the
 * shared currency state, which is why one test changes the rates after building its cards and then
 * puts them back.
 */
import { beforeAll, describe, expect, it, vi } from 'vitest'
import type { RequestOptions } from '@/api/http'
import { loadDictConfig } from '@/composables/texts/dict-labels'
import { setLocale } from '@/locale/locale'
import { DEFAULT_FX_RATES, fxRates, setCurrency } from '@/stores/currency'
import { fillHoles } from '@/utils/record'
import {
  buildNewCarFeedRow,
  buildNewModelRow,
  buildUsedCarFeedRow,
  buildUsedVehicleCard,
  priceFromText,
  usedCarMeta,
} from './vehicle-card-view'

// A dictionary without options: all values show as they are.
vi.mock('@/api/http', () => ({
  sendRequest: async ({ emptyReply }: RequestOptions) => fillHoles({}, emptyReply),
}))

// Some texts, such as `tagText` and the `meta1` of a used car, are fixed when the card is built,
// so the locale has to be set before any test builds one.
beforeAll(async () => {
  await setLocale('en')
  await loadDictConfig()
})

const usedCar = {
  id: 7,
  title: 'Li Auto L7',
  coverImage: '',
  brandName: 'Li Auto',
  seriesName: 'L7',
  year: 2023,
  mileage: 3.5,
  price: 195_800,
  suggestedPrice: 334_800,
  energyType: 'Electric,Gasoline',
  gearboxType: 'CVT',
}
const place = { provinceName: 'Zhejiang', cityName: 'Hangzhou' }

describe('the card of a used car', () => {
  // The saving is 334,800 - 195,800 = 139,000, shown as ¥139k. A mileage of 3.5 reads as 35k km,
  // so the record counts in units of 10,000 km.
  it('shows year, mileage, place, price and what is saved', () => {
    const card = buildUsedVehicleCard(
      { ...usedCar, location: place, coverImage: 'cover.jpg' },
      'Price drop',
      true,
    )
    expect(card).toMatchObject({
      id: 7,
      kind: 'used',
      tagText: 'Price drop',
      coverImage: 'cover.jpg',
      meta1: '2023 · 35k km',
      meta2: 'Zhejiang Hangzhou',
      priceText: '¥195.8k',
      saveText: '▲ Save ¥139k',
      oldPriceText: '¥334.8k',
    })
    expect(card).not.toHaveProperty('seriesId')
  })

  // A price of 0 means no price is known; without that check the second case would claim a saving
  // of 100. With no saving the old price is hidden too.
  it.each([
    { name: 'not dearer when new', price: 100, suggestedPrice: 100 },
    { name: 'without a price', price: 0, suggestedPrice: 100 },
  ])('saves nothing when $name', ({ price, suggestedPrice }) => {
    const card = buildUsedVehicleCard({ ...usedCar, price, suggestedPrice }, '', false)
    expect([card.saveText, card.oldPriceText, card.meta2]).toEqual(['', '', ''])
  })

  // A zero year or mileage drops out together with its separator.
  it.each([
    { year: 2023, mileage: 0, text: '2023' },
    { year: 0, mileage: 3.5, text: '35k km' },
    { year: 0, mileage: 0, text: '' },
  ])('$year and $mileage read "$text"', ({ text, ...car }) => expect(usedCarMeta(car)).toBe(text))
})

it('follows the exchange rates, which may come after the cars', () => {
  const { card } = buildUsedCarFeedRow({ ...usedCar, ...place, province: '', city: '' })
  const deal = buildUsedVehicleCard(usedCar, '', false)
  // Both cards exist already, so the new rate shows only because their prices are worked out on
  // reading: 195,800 × 0.5 = 97,900 and 334,800 × 0.5 = 167,400.
  setCurrency('USD')
  fxRates.value = { ...DEFAULT_FX_RATES, USD: 0.5 }
  expect([card.priceText, deal.priceText, deal.oldPriceText]).toEqual([
    '$97.9k',
    '$97.9k',
    '$167.4k',
  ])
  // Currency and rates are shared by the whole module; left changed, they would alter the prices
  // expected by the tests that follow.
  setCurrency('CNY')
  fxRates.value = DEFAULT_FX_RATES
})

describe('the feed', () => {
  it('shows a series of new cars from its lowest price', () => {
    const { coverImage, brandName, seriesName, energyType, gearboxType } = usedCar
    const car = {
      ...{ coverImage, brandName, seriesName, energyType, gearboxType },
      ...{ seriesId: 12, title: '', bodyStructure: 'SUV', driveType: 'AWD' },
      ...{ minPrice: 131_700, skuCount: 2, suggestedPrice: 0 },
    }
    // The empty title falls back to brand and series name, two variants add "and up" to the price,
    // and a suggested price of 0 leaves the guide text empty.
    const row = buildNewCarFeedRow(car)
    expect(row).toMatchObject({ key: 'n12', extraLine: 'Electric / Gasoline · CVT' })
    expect(row.card).toMatchObject({
      id: 12,
      seriesId: 12,
      title: 'Li Auto L7',
      meta1: 'SUV · Electric / Gasoline',
      meta2: 'AWD / CVT',
      priceText: '¥131.7k and up',
      guideText: '',
    })
    // Lists of models hold several of a series.
    const model = buildNewModelRow({ ...car, id: 40 })
    // The model's id replaces the series id in key and card, so two models of one series don't
    // collide, while `seriesId` still names the series.
    expect([model.key, model.card.id, model.card.seriesId]).toEqual(['m40', 40, 12])
  })

  it.each([
    { names: place, text: 'Zhejiang Hangzhou' },
    { names: { provinceName: '', cityName: '' }, text: 'ZJ HZ' },
  ])('says where a used car stands: $text', ({ names, text }) => {
    // The location names win; `province` and `city` are used only when both names are empty.
    const row = buildUsedCarFeedRow({ ...usedCar, ...names, province: 'ZJ', city: 'HZ' })
    expect([row.key, row.card.meta2]).toEqual(['u7', text])
  })

  it.each([
    { price: 1000, count: 1, text: '¥1k' },
    { price: 0, count: 5, text: '' },
  ])('$count variants from $price CNY on cost "$text"', ({ price, count, text }) =>
    expect(priceFromText(price, count)).toBe(text),
  )
})

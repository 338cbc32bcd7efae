/*
 * Checks the card of a new series by its visible texts: price, buttons, title and the line of
 * dictionary words. Each case names just the fields it is about, and a helper fills in the rest.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { NewCarSeriesListItem } from '@/api/new-cars'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { buildNewSeriesCard } from './new-series-card'

// The rest of the module stays real, so the lookup itself is tested; just the map of words is
// replaced, by one with three entries.
vi.mock('@/composables/texts/dict-labels', async (actual) => ({
  ...(await actual<object>()),
  dictLabelMap: { value: new Map(Object.entries({ SUV: 'SUV', AWD: 'All-wheel', FWD: 'Front' })) },
}))
beforeAll(() => setLocale('en'))

const cardOf = (series: Partial<NewCarSeriesListItem>) =>
  buildNewSeriesCard(
    fillHoles({ brandName: 'BYD', seriesName: 'Han', ...series }, NewCarSeriesListItem),
  )

// With three models the price is a lower bound, "and up"; with one it is the price itself. With
// none, the button for configurations goes too.
test.each<[Partial<NewCarSeriesListItem>, price: string, actions: string[]]>([
  [{ minPrice: 160_800, spuCount: 3 }, '¥160.8k and up', ['View details', 'Configurations · 3']],
  [{ minPrice: 160_800, spuCount: 1 }, '¥160.8k', ['View details', 'Configurations · 1']],
  [{ minPrice: 0, spuCount: 0 }, '', ['View details']],
])('%j costs "%s" and leads to %j', (series, price, actions) => {
  const card = cardOf(series)
  expect([card.priceText, card.actions.map(({ text }) => text)]).toEqual([price, actions])
})

// The gearbox is not in the dictionary, so it leaves neither its raw code nor a stray separator.
test('a card names what the dictionary knows', () => {
  const values = { bodyStructure: 'SUV', driveType: 'AWD,FWD', gearboxType: 'unheard of' }
  expect(cardOf(values)).toMatchObject({ title: 'BYD Han', meta1: 'SUV / All-wheel / Front' })
})

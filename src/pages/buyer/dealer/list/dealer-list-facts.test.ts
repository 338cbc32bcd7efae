/*
 * Checks the texts on a dealer's card: the capped lists, the choice of figures and the line with
 * kind and place. Each case names only the fields it needs, and the expected texts are English, so
 * the locale is set first.
 */
import { beforeAll, expect, test } from 'vitest'
import { Dealer } from '@/api/dealers'
import { setLocale } from '@/locale/locale'
import { NO_BREAK_SPACE } from '@/utils/number-format'
import { fillHoles } from '@/utils/record'
import { buildDealerCardMetrics, buildDealerCardSpecs, dealerListMeta } from './dealer-list-facts'

const dealer = (told: object) => fillHoles(told, Dealer)
/**
 * One brand for each letter: "ABC" gives the ids 0, 1 and 2.
 */
const brands = (names: string) => [...names].map((name, id) => ({ id, name }))

beforeAll(() => setLocale('en'))

// Five brands exceed the cap of 3 by 2, and six services the cap of 4 by 2. A code without a word
// is left out, even "toString", which plain objects inherit; a row left without text disappears.
test.each([
  [{ mainBrands: brands('ABC') }, ['A · B · C']],
  [{ mainBrands: brands('ABCDE') }, ['A · B · C +2']],
  [{ scopeTags: ['new_car', 'boats', 'parts'] }, ['New cars · Parts']],
  [{ scopeTags: ['boats'], serviceTags: ['toString'] }, []],
  [
    { serviceTags: 'inspection warranty installment transfer test_drive delivery'.split(' ') },
    ['Inspection · Warranty · Installment · Transfer service +2'],
  ],
])('of %o the card tells %o', (told, values) => {
  const shown = buildDealerCardSpecs(dealer(told)).map(({ value }) => value)
  expect(shown.map((value) => value.replaceAll(NO_BREAK_SPACE, ' '))).toEqual(values)
})

// A figure of 0 is skipped, except for the cars on sale. In the last case four figures are known,
// and the cap of three cuts off the showroom.
test.each([
  [{}, '0 on sale'],
  [{ scale: { employees: 12, showroomArea: 0 } }, '0 on sale, 12 staff'],
  [
    {
      vehicleCount: 45,
      exportMarkets: ['RU', 'KZ'],
      scale: { yearlyVolume: 600, showroomArea: 3000 },
    },
    '45 on sale, 2 export countries, 600 sold per year',
  ],
])('the figures of %o', (told, figures) => {
  const rows = buildDealerCardMetrics(dealer(told))
  expect(rows.map(({ label, value }) => `${value} ${label}`).join(', ')).toBe(figures)
})

// An unknown kind leaves no separator behind, and an address wins over the city.
test('the kind of a dealer and its place', () => {
  expect(dealerListMeta(dealer({ dealerType: 'self', shopCity: 'Ningbo' }))).toBe(
    'Platform-owned · Ningbo',
  )
  expect(dealerListMeta(dealer({ dealerType: 'x', companyAddress: '1 Road', shopCity: 'N' }))).toBe(
    '1 Road',
  )
})

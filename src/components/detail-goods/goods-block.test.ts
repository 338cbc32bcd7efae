/*
 * Checks the goods block built for orders that name only the fields a case needs, the rest being
 * filled in from BuyerOrderDetail. The cases cover the total with its estimate in yuan, the lines,
 * and the note below the total for either role. English is set first, since the expected texts are
 * translated ones.
 */
import { beforeAll, expect, test } from 'vitest'
import { BuyerOrderDetail } from '@/api/orders'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { buildGoodsBlock } from './goods-block'

beforeAll(() => setLocale('en'))

// 1000 at 7.12 makes ¥7,120; a rate of 0, or an order already in yuan, leaves the estimate empty.
test.each([
  ['USD', 7.12, '$1,000', '≈ ¥7,120 · 1 USD ≈ ¥7.12'],
  ['USD', 0, '$1,000', ''],
  ['CNY', 1, '¥1,000', ''],
])('1000 %s at %s: %s %s', (currency, exchangeRate, total, approx) => {
  const order = fillHoles({ amount: 1000, currency, exchangeRate }, BuyerOrderDetail)
  expect(buildGoodsBlock(order)).toMatchObject({ totalText: total, approxText: approx })
})

test('each line has its amount, several of a thing their number, and the freight is told apart', () => {
  const order = fillHoles(
    {
      ...{ id: 7, orderType: 'service', currency: 'USD' },
      items: [
        { itemRowId: 3, itemType: 'service', title: 'Inspection', quantity: 2, amount: 380 },
        { itemRowId: 4, itemType: 'LOGISTICS', title: 'Freight', quantity: 1, amount: 1285 },
      ],
    },
    BuyerOrderDetail,
  )
  const { titleNote, rows } = buildGoodsBlock(order)
  expect(titleNote).toBe('Order #7 · Service')
  expect(rows.map(({ qtyText, amountText, isFee }) => [qtyText, amountText, isFee])).toEqual([
    ['×2', '$380', false],
    ['', '$1,285', true],
  ])
})

const CAR_ALONE = 'freight is added in the contract'
// Before payment both roles read the same note; only "offline" after that tells them apart, and a
// cancelled order has none.
test.each([
  ['used_car', 'PENDING_PAYMENT', 'platform', CAR_ALONE, CAR_ALONE],
  ['used_car', 'PENDING_CONTRACT', 'platform', '', ''],
  ['used_car', 'PENDING_CONTRACT', 'offline', 'with the seller', 'with the buyer'],
  ['used_car', 'COMPLETED', 'offline', 'with the seller', 'with the buyer'],
  ['used_car', 'CANCELLED', 'offline', '', ''],
  ['service', 'PENDING_PAYMENT', 'none', '', ''],
])(
  'below the total of a %s in %s, logistics "%s", stands "%s" for its buyer and "%s" for its dealer',
  (orderType, status, logisticsMode, ...notes) => {
    const order = fillHoles({ orderType, status, logisticsMode }, BuyerOrderDetail)
    ;(['buyer', 'merchant'] as const).forEach((role, index) => {
      const { totalNote } = buildGoodsBlock(order, role)
      // An empty note needs its own anchored pattern, because an empty one would match whatever
      // text came.
      expect(totalNote).toMatch(notes[index] ? `${notes[index]}.` : /^$/)
    })
  },
)

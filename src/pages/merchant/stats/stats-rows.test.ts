/*
 * Checks the rows of the merchant's statistics as texts: reply times, members, documents and
 * orders. Most inputs are filled up from the API classes, and the English locale is set first
 * because labels are compared word for word.
 */
import { beforeAll, expect, test } from 'vitest'
import { SubAccountStats } from '@/api/dealer-stats'
import { DealerOrderListItem } from '@/api/orders'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { buildStatsContractRows, buildStatsMemberRow, buildStatsOrderRow } from './stats-rows'

beforeAll(() => setLocale('en'))

test.each([
  [45, '45s'],
  [125, '2m 5s'],
  [0, '0s'],
  [undefined, ''],
])('an answer after %s seconds reads "%s"', (avg7, text) => {
  // Zero seconds is an answer time and reads "0s"; only a missing value gives an empty text. 125
  // seconds are two minutes and 5 seconds.
  const row = buildStatsMemberRow(fillHoles({ role: 'sub', avg7 }, SubAccountStats))
  expect(row.figures[0]!.value).toBe(text)
})

test('a member is told by role and position, where there is one', () => {
  // Any role but "main" reads as a sub-account, and an unknown position such as "cook" is left out
  // together with its separator.
  const about = (member: object) => buildStatsMemberRow(fillHoles(member, SubAccountStats)).about
  expect(about({ role: 'main', position: 'sales' })).toBe('Main · Sales')
  expect(about({ role: 'other', position: 'cook' })).toBe('Sub-account')
})

test('each document has the sum that it states, and a tag while it is to be signed or when it is', () => {
  const document = (documentType: string, status: string, priceCny = 0) => ({
    documentType,
    status,
    contractNo: '1',
    priceCny,
  })
  const documents = [
    document('INVOICE', 'unsigned'),
    document('DEALER_CONTRACT', 'signed', 137_800),
    // One of the time when it stated the currency of the order.
    document('DEALER_CONTRACT', 'signed'),
    document('CONTRACT', 'voided'),
    document('LEASE', 'uploaded'),
  ] as Parameters<typeof buildStatsContractRows>[0]['documents']
  // The second dealer contract has no sum in yuan, so it falls back to 19768 - 768 = 19000 in the
  // order's currency. The others show the full amount, freight included.
  const rows = buildStatsContractRows({
    ...{ documents, amount: 19768, logisticsFee: 768, currency: 'USD' },
  })
  expect(rows.map(({ title, price, status }) => [title, price, status?.text])).toEqual([
    ['Proforma invoice', '$19,768', 'To sign'],
    ['Dealer contract', '¥137,800', 'Signed'],
    ['Dealer contract', '$19,000', 'Signed'],
    ['Purchase contract', '$19,768', undefined],
    ['', '$19,768', undefined],
  ])
})

// Neither an unreadable time nor a missing amount may break the row; both become empty texts.
test('an order whose time cannot be read has none', () => {
  const order = fillHoles({ orderNo: 'VM1', createdAt: 'soon' }, DealerOrderListItem)
  expect(buildStatsOrderRow(order)).toMatchObject({ orderNo: 'VM1', time: '', price: '' })
})

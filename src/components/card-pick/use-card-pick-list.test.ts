/*
 * Checks `useCardPickList` together with the real page loader; only the API modules are mocked.
 * `pickList` builds a list whose kind can be changed through `state`, as the composable reads it
 * through a getter. The tests follow a list from the first load through failure, an empty reply
 * and a change of kind, and compare the English texts, so the locale is set once before them all.
 */
import { effectScope } from 'vue'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import { fetchQuickSelectVehicles } from '@/api/forum'
import { fetchBuyerOrders, fetchDealerOrders } from '@/api/orders'
import { fetchDealerServiceProducts } from '@/api/service-products'
import { setLocale } from '@/locale/locale'
import { useCardPickList } from './use-card-pick-list'

vi.mock('@/api/forum', () => ({ fetchQuickSelectVehicles: vi.fn() }))
vi.mock('@/api/orders', () => ({ fetchBuyerOrders: vi.fn(), fetchDealerOrders: vi.fn() }))
vi.mock('@/api/service-products', () => ({ fetchDealerServiceProducts: vi.fn() }))

/**
 * There is no amount here, while the dealer's reply below sets 40,150, so a row shows which of the
 * two endpoints it came from.
 */
const order = {
  ...{ id: 1, title: 'Li Auto L7', orderNo: 'VM1', coverImage: '', currency: 'USD', amount: 0 },
  ...{ status: 'PAID', orderType: 'used_car' },
}
/**
 * The first service has no cover but two images, for the fallback to `a`; the second has a cover
 * and no price.
 */
const services = [
  { id: 1, title: 'Tyres', categoryName: 'Parts', price: 100, coverImage: '', images: ['a', 'b'] },
  { id: 2, title: 'Check', categoryName: 'Service', price: 0, coverImage: 'c', images: [] },
]
/**
 * More than the 20 of a usual page, to show that cars are not cut into pages.
 */
const vehicles = Array.from({ length: 25 }, (_, i) => {
  return { id: i + 1, title: 'Zeekr 001', cover: '', price: 175_000, year: 2022, mileage: 2.8 }
})
const reply = (list: object[], total = list.length) => ({ list, total, page: 1 }) as never

/**
 * The effect scope gives the composable's effects an owner, as there is no component here.
 */
function pickList(kind: string) {
  const state = { kind }
  const parties = { dealerId: 7, buyerUserId: 9 }
  const list = effectScope().run(() =>
    useCardPickList(
      () => state.kind,
      () => parties,
    ),
  )!
  const texts = () =>
    [list.titleText, list.countText, list.stateText, list.retryText].map((text) => text.value)
  return { ...list, state, texts }
}

beforeAll(() => setLocale('en'))
// The reset also throws away one-time answers that a test has queued but not used, so none reaches
// the next test.
beforeEach(() => {
  vi.mocked(fetchQuickSelectVehicles).mockReset().mockResolvedValue({ list: vehicles })
  vi.mocked(fetchDealerServiceProducts).mockReset().mockResolvedValue(reply(services))
  vi.mocked(fetchBuyerOrders)
    .mockReset()
    .mockResolvedValue(reply([order]))
  vi.mocked(fetchDealerOrders)
    .mockReset()
    .mockResolvedValue(reply([{ ...order, amount: 40_150 }]))
})

// A mileage of 2.8 counts in units of 10,000 km and reads as 28k km. An amount of 0 leaves the
// text empty.
test.each([
  ['vehicle', { metaText: '2022 · 28k km', amountText: '¥175k', coverUrl: '' }],
  ['service', { metaText: 'Parts', amountText: '¥100', coverUrl: 'a' }],
  ['order', { metaText: 'VM1', amountText: '', statusTone: 'active' }],
  ['contract', { metaText: 'VM1', amountText: '$40,150', statusTone: 'todo' }],
])('shows what a %s is', async (kind, row) => {
  const list = pickList(kind)
  await list.load()
  expect(list.rows.value[0]).toMatchObject(row)
})

test('asks for the orders between the two parties', async () => {
  await pickList('order').load()
  await pickList('contract').load()
  expect(fetchBuyerOrders).toHaveBeenCalledWith({ page: 1, pageSize: 20, dealerId: 7 })
  expect(fetchDealerOrders).toHaveBeenCalledWith({
    ...{ page: 1, pageSize: 20, buyerUserId: 9, orderType: 'used_car,new_car' },
  })
})

test('cars come all at once', async () => {
  const list = pickList('vehicle')
  await list.load()
  expect(list.hasMore.value).toBe(false)
  // With 25 rows of 25 there is nothing more to ask for, so this must not send a second request.
  await list.more()
  expect([list.rows.value.length, list.countText.value]).toEqual([25, '25 on sale'])
  expect(fetchQuickSelectVehicles).toHaveBeenCalledTimes(1)
})

test('says what there is to do, and why there is nothing to pick', async () => {
  const list = pickList('order')
  const title = 'Choose an order to send'
  // Nothing has been loaded yet, but the text already says so, and not that there is no order.
  expect(list.texts()).toEqual([title, '', 'Loading…', ''])
  vi.mocked(fetchBuyerOrders).mockRejectedValueOnce(new ApiError(-1, ''))
  await list.load()
  expect(list.texts()).toEqual([title, '', 'Network error, please try again', 'Retry'])
  // A 403 has a text of its own; the code -1 above reads as a network error. Both offer a retry,
  // unlike the empty list below.
  vi.mocked(fetchBuyerOrders).mockRejectedValueOnce(new ApiError(403, ''))
  await list.load()
  expect(list.texts()).toEqual([title, '', 'No permission', 'Retry'])
  vi.mocked(fetchBuyerOrders).mockResolvedValueOnce(reply([]))
  await list.load()
  expect(list.texts()).toEqual([title, '', 'You have no order at this shop yet', ''])
})

test('the answer for the kind before is dropped', async () => {
  const list = pickList('order')
  let answer!: (late: never) => void
  vi.mocked(fetchBuyerOrders).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)))
  // This load stays open until `answer` is called, which happens after the contracts have come.
  const before = list.load()
  list.state.kind = 'contract'
  list.reset()
  await list.load()
  answer(reply([order, { ...order, id: 2 }]))
  await before
  // Had the late reply been taken, there would be two rows with empty amounts.
  expect(list.rows.value.map(({ amountText }) => amountText)).toEqual(['$40,150'])
})

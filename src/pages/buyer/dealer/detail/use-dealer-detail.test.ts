import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { DealerDetailResponse, fetchDealerDetail } from '@/api/dealers'
import type { PageQuery } from '@/api/paging'
import { fetchPublicDealerServiceProducts, PublicServiceProduct } from '@/api/service-products'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { useDealerDetail } from './use-dealer-detail'

vi.mock('@/api/dealers', async (original) => ({
  ...(await original<typeof import('@/api/dealers')>()),
  fetchDealerDetail: vi.fn(),
}))
vi.mock('@/api/service-products', async (original) => ({
  ...(await original<typeof import('@/api/service-products')>()),
  fetchPublicDealerServiceProducts: vi.fn(),
}))
const fetchDetail = vi.mocked(fetchDealerDetail)
const fetchServices = vi.mocked(fetchPublicDealerServiceProducts)

/** A shop with 45 cars. */
async function replyOf(id: number, { page = 1, pageSize = 20 }: PageQuery = {}) {
  const ids = Array.from({ length: 45 }, (_, index) => ({ id: index + 1 }))
  const vehicleList = ids.slice((page - 1) * pageSize, page * pageSize)
  return fillHoles({ dealer: { id }, vehicleList, total: 45 }, DealerDetailResponse)
}

beforeEach(() => {
  fetchDetail.mockReset().mockImplementation(replyOf)
  fetchServices.mockReset().mockResolvedValue({ list: [] })
})

test('the first cars come with the shop, and the others page by page', async () => {
  await setLocale('en')
  const { shop, cars, pagerText } = effectScope().run(() => useDealerDetail(7))!
  await shop.load()
  await expect.poll(() => pagerText.value).toBe('1 / 3')
  expect(fetchDetail).toHaveBeenCalledTimes(1)

  await cars.loadMore()
  await cars.loadMore()
  await cars.loadMore()
  expect([cars.rows.value.length, pagerText.value]).toEqual([45, '3 / 3'])
  expect(fetchDetail).toHaveBeenCalledTimes(3)

  // In another language all that is shown comes anew.
  await setLocale('ru')
  await expect.poll(() => fetchDetail).toHaveBeenCalledTimes(5)
  expect(cars.rows.value).toHaveLength(45)
})

test('a page that was opened without a shop asks for none', async () => {
  const { shop } = effectScope().run(() => useDealerDetail(0))!
  await shop.load()
  expect([shop.loading.value, shop.record.value]).toEqual([false, undefined])
  expect([fetchDetail.mock.calls, fetchServices.mock.calls]).toEqual([[], []])
})

test('the services are there with the shop, which does not wait for long when they are late', async () => {
  const service = fillHoles({ id: 6 }, PublicServiceProduct)
  fetchServices.mockResolvedValueOnce({ list: [service] })
  const { shop, services } = effectScope().run(() => useDealerDetail(7))!
  await shop.load()
  expect(services.value).toEqual([service])

  vi.useFakeTimers()
  let arrive = (_: { list: PublicServiceProduct[] }) => {}
  fetchServices.mockReturnValueOnce(new Promise((resolve) => (arrive = resolve)))
  const late = effectScope().run(() => useDealerDetail(8))!
  const loaded = late.shop.load()
  await vi.advanceTimersByTimeAsync(1000)
  vi.useRealTimers()
  await loaded
  expect([late.shop.record.value?.id, late.services.value]).toEqual([8, []])
  arrive({ list: [service] })
  await expect.poll(() => late.services.value).toEqual([service])
})

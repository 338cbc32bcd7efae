import { beforeEach, expect, test, vi } from 'vitest'
import { fetchNewSeries, fetchNewVehicles } from '@/api/new-cars'
import { openPage } from '@/platform/pages/navigation'
import { openNewSeries } from './open-new-car'

const { opened } = vi.hoisted(() => ({ opened: [{}] }))
vi.mock('@/api/new-cars', () => ({ fetchNewSeries: vi.fn(), fetchNewVehicles: vi.fn() }))
vi.mock('@/platform/pages/navigation', () => ({ openPage: vi.fn() }))
vi.mock('@/platform/pages/page-stack', () => ({ pageStack: () => opened }))

const open = vi.mocked(openPage)
const fetchSeries = vi.mocked(fetchNewSeries)
const replyWith = (spuIds: number[]) =>
  fetchSeries.mockResolvedValue({ spus: spuIds.map((id) => ({ id })) } as never)

beforeEach(() => void vi.clearAllMocks())

test('a series opens with its first trim', async () => {
  replyWith([7, 8])
  expect(await openNewSeries(3)).toBe(true)
  expect(open.mock.calls).toEqual([['/pages/buyer/vehicle/detail/detail?id=7&seriesId=3']])
})

test('from a filtered list it opens with the cheapest trim that matches', async () => {
  vi.mocked(fetchNewVehicles).mockResolvedValue({ list: [{ id: 9 }] } as never)
  await openNewSeries(3, { energyType: 'Electric', sort: 'price_desc', page: 1, pageSize: 20 })
  const query = { energyType: 'Electric', seriesId: 3, sort: 'price_asc', page: 1, pageSize: 1 }
  expect(fetchNewVehicles).toHaveBeenCalledWith(query)
  expect(open.mock.calls).toEqual([['/pages/buyer/vehicle/detail/detail?id=9&seriesId=3']])
})

test.each([
  ['has no trim', 3, () => replyWith([]), false],
  ['cannot be loaded', 3, () => fetchSeries.mockRejectedValue(new Error('offline')), true],
  ['does not exist', 0, () => replyWith([7]), false],
])('a series that %s opens nothing', async (_, seriesId, prepare, isSettled) => {
  prepare()
  expect(await openNewSeries(seriesId)).toBe(isSettled)
  expect(open).not.toHaveBeenCalled()
})

test('two quick taps open one page', async () => {
  replyWith([7])
  open.mockImplementation(async () => opened.push({}) > 0)
  expect(await Promise.all([openNewSeries(3), openNewSeries(3)])).toEqual([true, true])
  expect(open).toHaveBeenCalledOnce()
})

/*
 * Checks that the filter options fill in by themselves as brands and dictionary arrive. One mocked
 * sender answers by url and keeps its calls, so the tests can count requests as well as read the
 * options. The tests share module state: the second expects an empty dictionary first, so nothing
 * before it may load one.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { ApiError } from '@/api/api-error'
import { sendRequest, type RequestOptions } from '@/api/http'
import { loadDictConfig } from '@/composables/texts/dict-labels'
import { useFilterOptions } from './filter-options'

vi.mock('@/api/http', () => ({ sendRequest: vi.fn() }))

/**
 * B comes before A to show that groups are not sorted. The record with id 0 must vanish along with
 * its letter C, and the empty letter must end up under "#".
 */
const BRANDS = [
  { id: 1, name: 'BYD', firstLetter: 'B', logo: 'https://x/byd.png' },
  { id: 2, name: 'Audi', firstLetter: 'A', logo: 'lost.png' },
  { id: 0, name: 'None', firstLetter: 'C', logo: '' },
  { id: 3, name: 'BMW', firstLetter: 'B', logo: '' },
  { id: 4, name: '1900', firstLetter: '', logo: '' },
]
const CONFIG = Object.fromEntries(
  [
    'bodyStructures',
    'driveTypes',
    'gearboxTypes',
    'energyTypes',
    'emissionStandards',
    'dealerTypes',
    'colorExteriors',
  ].map((key) => [key, [{ value: 1, label: key }]]),
)

const asked = (path: string) =>
  vi.mocked(sendRequest).mock.calls.filter(([{ url }]) => url === path).length
let isDown = false

vi.mocked(sendRequest).mockImplementation(async ({ url }: RequestOptions) => {
  if (url === '/common/dict/config') return CONFIG
  if (url === '/common/brands' && !isDown) return { list: BRANDS }
  throw new ApiError(-1, '')
})

test('brands stand under their letters in the order in which they come, once they are there', async () => {
  vi.useFakeTimers()
  isDown = true
  const [first, second] = effectScope().run(
    () => [useFilterOptions(), useFilterOptions()] as const,
  )!
  // Both users ask at the same moment, yet one request goes out; its failure leaves the groups
  // undefined.
  await Promise.all([first.loadOptions(), second.loadOptions()])
  expect([first.options.value.brandGroups, asked('/common/brands')]).toEqual([undefined, 1])

  isDown = false
  await vi.advanceTimersByTimeAsync(2000)
  // The count runs on from the first try, so 2 means a single retry serves both users, who then
  // hold the very same array.
  expect(asked('/common/brands')).toBe(2)
  expect(second.options.value.brandGroups).toBe(first.options.value.brandGroups)
  expect(
    first.options.value.brandGroups?.map(({ letter, items }) => [
      letter,
      ...items.map(({ id }) => id),
    ]),
  ).toEqual([
    ['B', 1, 3],
    ['A', 2],
    ['#', 4],
  ])
})

test('the dictionary that the app keeps brings the other options', async () => {
  const { options } = effectScope().run(useFilterOptions)!
  expect(options.value.colorExteriors).toEqual([])
  await loadDictConfig()
  expect(options.value.colorExteriors).toEqual([{ value: '1', label: 'colorExteriors' }])
})

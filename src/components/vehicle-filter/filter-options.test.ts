import { expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import { sendRequest, type RequestOptions } from '@/api/http'
import { setLocale } from '@/locale/locale'
import { getFilterOptions, useFilterOptions } from './filter-options'

vi.mock('@/api/http', () => ({ sendRequest: vi.fn() }))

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

test('brands stand under their letters in the order in which they come', async () => {
  const { brandGroups, colorExteriors } = await getFilterOptions()
  expect(colorExteriors).toEqual([{ value: '1', label: 'colorExteriors' }])
  expect(brandGroups.map(({ letter, items }) => [letter, ...items.map(({ id }) => id)])).toEqual([
    ['B', 1, 3],
    ['A', 2],
    ['#', 4],
  ])
})

test('lists share the options; one that cannot have them goes without, and has them later', async () => {
  await setLocale('en')
  isDown = true
  const [first, second] = [useFilterOptions(), useFilterOptions()]
  const before = asked('/common/brands')
  await Promise.all([first.loadOptions(), second.loadOptions()])
  expect(asked('/common/brands')).toBe(before + 1)
  expect(first.options.value).toBeUndefined()

  isDown = false
  await first.loadOptions()
  expect(first.options.value?.brandGroups).toHaveLength(3)
})

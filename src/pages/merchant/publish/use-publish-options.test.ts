/*
 * Walks `usePublishOptions` through small made-up chains, with the loading of options replaced by
 * a lookup in `TREE`. Each test sets the picked codes, lets the options below them load, then
 * reads which levels and options result.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { shallowRef } from 'vue'
import { loadOptionsBelow, type ChainKey, type ChainOption } from './publish-choices'
import type { PublishValues } from './publish-values'
import { usePublishOptions } from './use-publish-options'

// Vitest lifts this above the imports, so the composable gets the replacement too.
vi.mock('./publish-choices', () => ({ loadOptionsBelow: vi.fn() }))

const option = (field: ChainKey, value: string): ChainOption => ({ field, value, label: value })

/**
 * Looked up by code alone, so a code may stand for one field only. The `field` of an option tells
 * which level comes next: below kyrgyzstan it is the city at once.
 */
const TREE: Record<string, ChainOption[]> = {
  geely: [option('series', 'monjaro')],
  byd: [option('series', 'han'), option('series', 'tang')],
  china: [option('provinceCode', 'zhejiang')],
  zhejiang: [option('cityCode', 'hangzhou')],
  hangzhou: [option('districtCode', 'xihu')],
  kyrgyzstan: [option('cityCode', 'osh')],
  osh: [],
}

beforeEach(
  () => void vi.mocked(loadOptionsBelow).mockImplementation(async (_, code) => TREE[code]!),
)

function setUp(picked: Partial<Record<ChainKey, string>>) {
  const valuesOf = (codes: object): PublishValues =>
    Object.fromEntries(Object.entries(codes).map(([key, code]) => [key, { code, text: code }]))
  const values = shallowRef(valuesOf(picked))
  const options = usePublishOptions(
    () => values.value,
    () => undefined,
  )
  // Replaces all picks, so a lower level has to be passed with those above it. The values are set
  // before the loading starts.
  const pick = (codes: Partial<Record<ChainKey, string>>) => {
    values.value = valuesOf(codes)
    return options.loadAllNext(values.value)
  }
  const codesOf = (key: ChainKey) => options.optionsOf(key).map(({ value }) => value)
  return { ...options, pick, codesOf }
}

test('a country has the levels that it has', async () => {
  const { regionLevelKeys, codesOf, pick } = setUp({})
  // Nothing is loaded yet, and a level is kept until it is known to be lacking.
  expect(regionLevelKeys.value).toHaveLength(4)

  await pick({ countryCode: 'china' })
  expect(regionLevelKeys.value).toHaveLength(4)
  // The city stays a level because a province, still to be picked, leads to it; until then it has
  // no options.
  expect([codesOf('provinceCode'), codesOf('cityCode')]).toEqual([['zhejiang'], []])

  await pick({ countryCode: 'kyrgyzstan' })
  expect(regionLevelKeys.value).toEqual(['countryCode', 'cityCode', 'districtCode'])
  expect(codesOf('cityCode')).toEqual(['osh'])

  await pick({ countryCode: 'kyrgyzstan', cityCode: 'osh' })
  // An empty list is an answer, unlike one not yet loaded: osh has no districts, so that level
  // goes.
  expect(regionLevelKeys.value).toEqual(['countryCode', 'cityCode'])
})

test('only a field of a chain leads on', async () => {
  vi.mocked(loadOptionsBelow).mockClear()
  const { loadAllNext } = setUp({})
  // `energyType` has a code but is in no chain; `brand` is in one but has no code.
  await loadAllNext({ energyType: { code: 'Electric', text: '' }, brand: { code: '', text: '' } })
  expect(loadOptionsBelow).not.toHaveBeenCalled()
})

test('a reply for a former choice counts for nothing', async () => {
  let arrive = () => {}
  // Holds back the first call only, so geely waits while byd is answered from the tree.
  vi.mocked(loadOptionsBelow).mockImplementationOnce(async () => {
    await new Promise<void>((resolve) => (arrive = resolve))
    return TREE.geely!
  })
  const { codesOf, pick } = setUp({})
  const late = pick({ brand: 'geely' })
  await pick({ brand: 'byd' })
  // The late reply is stored under geely, and the options are read under byd, the brand picked by
  // now.
  arrive()
  await late
  expect(codesOf('series')).toEqual(['han', 'tang'])
})

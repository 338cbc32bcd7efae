/*
 * Runs the debounced search and the loading rules of two lists together, under fake timers and
 * without a component. Each list pushes a string for every load, and a test drains that log after
 * the watchers have run, so order and absence can both be checked.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { clearActiveTab, markTabActive } from '@/composables/shell/shell-tabs'
import { useGoodsListLifecycle } from './use-goods-list-lifecycle'
import { useGoodsSearch } from './use-goods-search'

// Only the mount hook is replaced: there is no component to mount here, so its task runs at once
// and each list makes its first load during setup.
vi.mock('vue', async (load) => ({
  ...(await load<object>()),
  onMounted: (task: () => void) => task(),
}))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** Both lists of goods under one search, with what each was loaded for. */
function openGoods() {
  const sub = ref('vehicle')
  const loads: string[] = []
  // The scope stands in for a component: watchers and dispose hooks made inside it belong to it.
  const scope = effectScope()
  const search = scope.run(() => {
    const search = useGoodsSearch()
    for (const key of ['vehicle', 'service']) {
      useGoodsListLifecycle({
        current: () => sub.value === key,
        keyword: () => search.keyword.value,
        load: () => loads.push(`${key}:${search.keyword.value}`),
        refresh: () => loads.push(`${key} quietly`),
        comeBack: () => loads.push(`${key} again`),
      })
    }
    return search
  })!
  // Watchers run after the current tick, so the log is read only then; splice empties it, and each
  // check sees just what is new.
  const takeLoads = async () => {
    await nextTick()
    return loads.splice(0)
  }
  return { sub, search, takeLoads }
}

test('a search waits for a pause and is meant for the goods in sight', async () => {
  const { sub, search, takeLoads } = openGoods()
  expect(await takeLoads()).toEqual(['vehicle:', 'service:'])

  // Each input restarts the 300 ms wait, so only the last text counts, and it is trimmed to "L7".
  for (const text of ['L', 'L7', ' L7 ']) search.onInput(text)
  vi.advanceTimersByTime(299)
  expect(await takeLoads()).toEqual([])
  vi.advanceTimersByTime(1)
  expect(await takeLoads()).toEqual(['vehicle:L7'])

  // Who turns to the services has done with the search.
  search.clear()
  sub.value = 'service'
  // The vehicles were loaded for "L7" and go back to "" as they leave sight; the services still
  // hold "" and need no load.
  expect(await takeLoads()).toEqual(['vehicle:'])

  // Clearing also cancels the timer of "check", so even after 1000 ms the keyword has not changed.
  search.onInput('check')
  search.clear()
  sub.value = 'vehicle'
  vi.advanceTimersByTime(1000)
  expect(await takeLoads()).toEqual([])
})

test('coming back to the tab reads both anew', async () => {
  const { takeLoads } = openGoods()
  await takeLoads()
  markTabActive('merchant', 'goods')
  expect(await takeLoads()).toEqual(['vehicle again', 'service again'])
  clearActiveTab('merchant')
  expect(await takeLoads()).toEqual([])
})

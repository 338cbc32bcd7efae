/*
 * Exercises the tab state that the buyer and merchant shells share through plain function calls:
 * the tab asked for, the tab in sight, and the pull-to-refresh flag. The two shells must not
 * disturb each other, and listeners must end with their scope.
 */
import { effectScope, nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import {
  clearActiveTab,
  markTabActive,
  onTabActivated,
  setPendingTab,
  takePendingTab,
  useShellTabRefresh,
} from './shell-tabs'

test('each shell takes the tab that was asked for, once', () => {
  setPendingTab('buyer', 'cart')
  setPendingTab('merchant', 'order')
  // Taking the tab also clears it, so a second take gives "".
  expect([takePendingTab('buyer'), takePendingTab('buyer')]).toEqual(['cart', ''])
  expect(takePendingTab('merchant')).toBe('order')
})

test('a tab hears when it comes into sight again, and no longer once it is gone', async () => {
  const activated = vi.fn()
  markTabActive('buyer', 'cart')
  const scope = effectScope()
  scope.run(() => onTabActivated('buyer', 'cart', activated))

  // Gives the running total of calls, not those of one step, after a tick in which watchers can
  // run.
  const countAfter = async (change: () => void) => {
    change()
    await nextTick()
    return activated.mock.calls.length
  }
  // Marking the tab that is active already is no change. The merchant's steps below must not count
  // either, and leaving the tab is silent; only the return to it raises the total to 1.
  expect(await countAfter(() => markTabActive('buyer', 'cart'))).toBe(0)
  expect(await countAfter(() => clearActiveTab('merchant'))).toBe(0)
  expect(await countAfter(() => clearActiveTab('buyer'))).toBe(0)
  expect(await countAfter(() => markTabActive('merchant', 'cart'))).toBe(0)
  expect(await countAfter(() => markTabActive('buyer', 'cart'))).toBe(1)
  scope.stop()
  await countAfter(() => clearActiveTab('buyer'))
  // The total stays at 1 because the stopped scope took the listener with it.
  expect(await countAfter(() => markTabActive('buyer', 'cart'))).toBe(1)
})

test.each([
  { end: 'well', reload: async () => {} },
  { end: 'badly', reload: () => Promise.reject(new Error('offline')) },
])('a pulled list is refreshing until its reload has ended $end', async ({ reload }) => {
  const pull = effectScope().run(() => useShellTabRefresh('buyer', 'home', reload))!
  const pulled = pull.onRefresherRefresh()
  // Checked before the reload is awaited: the flag must be up as soon as the pull starts.
  expect(pull.refreshing).toBe(true)
  // Swallows a rejection, so that the last check is reached in the failing case too.
  await pulled.catch(() => {})
  expect(pull.refreshing).toBe(false)
})

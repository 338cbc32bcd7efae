import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { usePageToast } from './use-page-toast'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a second text takes the place of the first and has its own two seconds', () => {
  const scope = effectScope()
  const { show, msg, showToast } = scope.run(usePageToast)!
  showToast('Saved')
  vi.advanceTimersByTime(1500)
  showToast('Deleted')
  vi.advanceTimersByTime(1999)
  expect([show.value, msg.value]).toEqual([true, 'Deleted'])
  vi.advanceTimersByTime(1)
  expect(show.value).toBe(false)

  showToast('Saved')
  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
})

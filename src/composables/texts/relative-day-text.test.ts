/*
 * Checks the age of an article in whole days and weeks, and what is left of dates that are in the
 * future or can't be read.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { setLocale } from '@/locale/locale'
import { relativeDayText } from './relative-day-text'

beforeAll(async () => {
  // Months count from 0, so this is noon UTC on 20 October; only the date is faked, and timers run
  // as usual.
  vi.useFakeTimers({ now: Date.UTC(2026, 9, 20, 12), toFake: ['Date'] })
  await setLocale('en')
})
afterAll(() => void vi.useRealTimers())

test.each([
  ['2026-10-20T09:00:00Z', 'Today'],
  // Less than a day ago, though yesterday.
  ['2026-10-19T13:00:00Z', 'Today'],
  ['2026-10-17T12:00:00Z', '3 days ago'],
  ['2026-10-13T12:00:00Z', '1 weeks ago'],
  ['2026-10-21T12:00:00Z', '10-21'],
  ['2026-99-41 yesterday', '99-41'],
  ['soon', 'soon'],
])('%s is "%s"', (publishedAt, text) => {
  expect(relativeDayText(publishedAt)).toBe(text)
})

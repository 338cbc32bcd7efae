/*
 * Checks the age of a post in words and, for older ones, the order of day and month in three
 * languages. The clock stands at noon UTC while the zone is Shanghai.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setLocale, type Locale } from '@/locale/locale'
import { setTimeZone } from '@/stores/time-zone'
import { postDateText } from './post-date-text'

beforeEach(() => vi.useFakeTimers({ now: Date.parse('2026-03-09T12:00:00Z') }))
afterEach(() => vi.useRealTimers())

// 20:00 UTC on 4 March is over four days ago, and already 04:00 on 5 March in Shanghai, hence
// "3/5".
test.each<[string, Locale, string]>([
  ['2026-03-09T11:59:30Z', 'en', 'Just now'],
  ['2026-03-09T13:00:00Z', 'en', 'Just now'],
  ['2026-03-09T11:55:00Z', 'en', '5 minutes ago'],
  ['2026-03-09T10:30:00Z', 'en', '1 hours ago'],
  ['2026-03-06T12:00:00Z', 'en', '3 days ago'],
  ['2026-03-04T20:00:00Z', 'en', '3/5'],
  ['2026-03-04T20:00:00Z', 'ru', '5.3'],
  ['2026-03-04T20:00:00Z', 'zh', '3月5日'],
  ['soon', 'en', ''],
])('%s reads in %s: %s', async (createdAt, locale, text) => {
  await setLocale(locale)
  setTimeZone('Asia/Shanghai')
  expect(postDateText(createdAt)).toBe(text)
})

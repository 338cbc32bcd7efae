/*
 * Checks the three forms of a message's time against a stopped clock and a fixed zone, so that
 * neither the machine's time nor its zone matters.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setLocale } from '@/locale/locale'
import { setTimeZone } from '@/stores/time-zone'
import { messageTimeText } from './message-time-text'

beforeEach(async () => {
  // This is noon on 9 March in Shanghai, eight hours ahead of UTC.
  vi.useFakeTimers({ now: Date.parse('2026-03-09T04:00:00Z') })
  await setLocale('en')
  setTimeZone('Asia/Shanghai')
})
afterEach(() => void vi.useRealTimers())

test.each([
  ['2026-03-09T09:05:00+08:00', 'Today 09:05'],
  // In Shanghai, the day had begun.
  ['2026-03-08T16:30:00Z', 'Today 00:30'],
  ['2026-03-08T18:40:00+08:00', 'Yesterday 18:40'],
  ['2026-03-07T18:40:00+08:00', '03-07 18:40'],
  ['2026-03-10T08:00:00+08:00', '03-10 08:00'],
  ['', ''],
])('a message of %s came "%s"', (dateTime, text) => {
  expect(messageTimeText(dateTime)).toBe(text)
})

/*
 * Checks which services of a partner are listed, and how the time of its last update reads.
 */
import { beforeAll, expect, test } from 'vitest'
import { setLocale } from '@/locale/locale'
import { setTimeZone } from '@/stores/time-zone'
import { partnerServices, partnerUpdatedText } from './partner-facts'

const type = (code: string, nameEn: string) => ({ code, nameEn, nameZh: '', nameRu: '' })

beforeAll(() => setLocale('en'))

test('what a partner does has a name and an icon', () => {
  const types = [type('repair', 'Repair'), type('other', 'Other'), type('tire', '')]
  // "paint" is not in the dictionary and "tire" has no English name, so both drop out. "other" has
  // no icon of its own and gets the fallback.
  expect(partnerServices(['other', 'paint', 'tire', 'repair'], types, 'en')).toEqual([
    { name: 'Other', icon: 'check-circle' },
    { name: 'Repair', icon: 'tool' },
  ])
})

test.each([
  ['2026-09-30T20:05:00', 'Updated 10-01 04:05'],
  ['soon', ''],
  ['', ''],
])('a partner of %o: "%s"', (updatedAt, text) => {
  setTimeZone('Asia/Shanghai')
  expect(partnerUpdatedText(updatedAt)).toBe(text)
})

/*
 * Checks the row that the owner sees for a staff account: names, position, permission texts and
 * reply time. Missing fields are filled from the SubAccount defaults, so a test states only what
 * it is about. The locale is set first because the expected texts are English.
 */
import { beforeAll, expect, test } from 'vitest'
import { SubAccount } from '@/api/sub-accounts'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { toSubAccountRow } from './sub-account-row'

beforeAll(() => setLocale('en'))

const account = (known: Partial<SubAccount>): SubAccount =>
  fillHoles({ phone: '13800000107', ...known }, SubAccount)

test('it names who has no name by the number, and the permissions in their own order', () => {
  // The record has order_manage first, yet the row begins with publishing. Without a position no
  // separator is left after the number.
  expect(toSubAccountRow(account({ permissions: ['order_manage', 'publish'] }))).toEqual({
    title: '13800000107',
    about: '13800000107',
    enabled: false,
    permissionTexts: ['Publish vehicles', 'Order management'],
    replyText: '',
  })
  const known = { nickname: 'Wang', position: 'sales', status: 1 } as const
  expect(toSubAccountRow(account(known))).toMatchObject({
    title: 'Wang',
    about: '13800000107 · Sales',
    enabled: true,
  })
})

// 125 seconds are 2 × 60 + 5. Enough answers without an average still give no text.
test.each<[Partial<SubAccount>, string]>([
  [{ replyAvgSeconds: 45, replyDataSufficient: true }, 'Avg. reply over 7 days 45s (sample 9)'],
  [{ replyAvgSeconds: 125, replyDataSufficient: true }, 'Avg. reply over 7 days 2m 5s (sample 9)'],
  [{ replyAvgSeconds: 45, replyDataSufficient: false }, ''],
  [{ replyDataSufficient: true }, ''],
])('%j tells of the answers: "%s"', (known, text) => {
  expect(toSubAccountRow(account({ replySampleCount: 9, ...known })).replyText).toBe(text)
})

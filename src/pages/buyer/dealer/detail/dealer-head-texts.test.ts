/*
 * Checks the wording of the reply speed at its limits, and how it joins the other parts of the
 * line under a shop's name.
 */
import { beforeAll, expect, test } from 'vitest'
import { setLocale } from '@/locale/locale'
import { joinWithDots } from '@/utils/text'
import { dealerMetaText, replySpeedText } from './dealer-head-texts'

beforeAll(() => setLocale('en'))

// 89 / 60 is 1.48 and rounds to 1, 90 / 60 is 1.5 and rounds to 2.
test.each([
  [45, true, 'Replies within 1 minute'],
  [89, true, 'Replies in about 1 min'],
  [90, true, 'Replies in about 2 min'],
  [45, false, 'No reply data yet'],
  [null, true, 'No reply data yet'],
])('answers after %s s, enough of them: %s', (seconds, dataSufficient, text) => {
  expect(replySpeedText({ seconds, dataSufficient })).toBe(text)
})

test('the line under the name tells what is known, and a shop without cars too', () => {
  // The empty hours and the missing reply speed leave no stray dots behind.
  expect(dealerMetaText({ replyAgg: null }, '', 0)).toBe(joinWithDots(['0 on sale']))
  const replyAgg = { seconds: 30, sampleCount: 9, dataSufficient: true }
  expect(dealerMetaText({ replyAgg }, 'Today 09:00–18:00', 45)).toBe(
    joinWithDots(['Today 09:00–18:00', '45 on sale', 'Replies within 1 minute']),
  )
})

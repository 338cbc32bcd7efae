/*
 * Pins down which links parseDeepLink turns into an in-app address and which give an empty string,
 * with one table for each outcome.
 */
import { expect, test } from 'vitest'
import { parseDeepLink } from './deep-link'

test.each([
  [' velmor://page/pages/buyer/rank/rank?tab=2#top ', '/pages/buyer/rank/rank?tab=2'],
  ['velmor://open/en/dealers/42', '/pages/buyer/dealer/detail/detail?id=42'],
  ['velmor://open/dealers/42?from=mail', '/pages/buyer/dealer/detail/detail?id=42'],
  ['velmor://open//news//7/', '/pages/buyer/news/detail/detail?id=7'],
  ['velmor://open/vehicles/0042', '/pages/buyer/vehicle/detail-used/detail-used?id=0042'],
])('%s opens %s', (link, url) => {
  expect(parseDeepLink(link)).toBe(url)
})

// An id needs 1 to 19 digits, not all 0, so "0" and the 20-digit id fail. Two languages leave four
// segments, where just one may precede the kind and the id.
test.each([
  'velmor://page/about',
  'velmor://open',
  'velmor://open/de/dealers/42',
  'velmor://open/en/ru/dealers/42',
  'velmor://open/orders/42',
  'velmor://open/dealers/0',
  'velmor://open/dealers/12345678901234567890',
  'velmor://open/dealers/4x',
  'https://example.com/pages/buyer/rank/rank',
])('%s opens nothing', (link) => {
  expect(parseDeepLink(link)).toBe('')
})

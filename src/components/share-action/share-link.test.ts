/*
 * Covers both halves of sharing: the address built for a kind, id and locale, and the toast that
 * follows each outcome of the share call. The device modules are mocked, so no real share sheet
 * opens.
 */
import { expect, test, vi } from 'vitest'
import { SHARE_CANCELLED, shareLink } from '@/platform/device/share'
import { showToast } from '@/platform/device/toast'
import { buildShareUrl, openShareSheet } from './share-link'

vi.mock('@/utils/settings', () => ({ SITE_BASE_URL: 'https://site.example' }))
// `spy: true` keeps the module's real exports, such as `SHARE_CANCELLED`, and still lets
// `shareLink` be given a result per case.
vi.mock('@/platform/device/share', { spy: true })
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))

// "de" falls back to the "zh" address; id 0 and a kind without a path give "".
test.each([
  ['usedCar', 42, 'ru', 'https://site.example/ru/vehicles/42'],
  ['newCar', 42, 'en', 'https://site.example/en/new-cars/42'],
  ['service', 42, 'de', 'https://site.example/zh/service-products/42'],
  ['post', 42, 'ru', 'https://site.example/m/#/pages/buyer/forum/detail/detail?id=42'],
  ['dealer', 0, 'en', ''],
  ['order', 42, 'en', ''],
])('the link of %s %i in "%s"', (kind, id, locale, link) => {
  expect(buildShareUrl(kind, id, locale)).toBe(link)
})

test.each([
  { outcome: 'shared', code: 0, toasts: [] },
  { outcome: 'cancelled', code: SHARE_CANCELLED, toasts: [] },
  { outcome: 'failed', code: -1, toasts: [['share.failed']] },
  { outcome: 'copied instead', code: 0, copied: true, toasts: [['share.linkCopied']] },
])('tells what came of sharing: $outcome', async ({ code, copied = false, toasts }) => {
  vi.mocked(shareLink).mockResolvedValueOnce({ code, copied })
  // Calls from the case before would otherwise be counted in this one.
  vi.mocked(showToast).mockClear()
  await openShareSheet('Li Auto L7', 'https://site.example/zh/vehicles/42')
  expect(vi.mocked(showToast).mock.calls).toEqual(toasts)
})

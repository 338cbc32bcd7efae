import pages from 'virtual:page-modules'
import { beforeAll, expect, test, vi } from 'vitest'
import { saveTokens } from '@/api/tokens'
import { setLocale } from '@/locale/locale'
import { request } from '@/platform/network/request'
import { relaunch } from '@/platform/pages/navigation'
import PageLayers from '@/platform/pages/page-layers.vue'
import { defineRoutes, preloadPage } from '@/platform/pages/route-table'
import { agreePrivacy } from '@/stores/privacy-consent'
import { loadSession } from '@/stores/session'
import { mount, wait } from '@/testing/mount'
import { ROUTES } from '@/utils/routes'

vi.mock('@/platform/network/request', () => ({ request: vi.fn() }))
vi.mock('@/platform/pages/browser-history', () => import('@/testing/still-history'))

/** Fits most calls: each list has a record with nothing in it, and so has each place for one. */
const rows = [{}, null]
const lists =
  'list content children images tags highlights videos spus skus replies items documents ' +
  'blockers subAccountBlockers vehicleList storefrontImages introVideos mainBrands days rows'
const filled = Object.fromEntries(lists.split(' ').map((name) => [name, rows]))
const reply = {
  ...filled,
  configs: [{ items: rows }],
  dealer: { ...filled, bizHours: filled },
  partner: {},
  item: {},
  location: {},
  address: {},
  paymentOrder: { id: 1, proofFiles: ['', null] },
  latestTracking: {},
  total: 1,
  // Without these a car and an order count as gone.
  title: 'A title',
  orderNo: 'VM1',
}

/** What has the name of a list elsewhere and is something else in the replies of these paths. */
const others = {
  '/vehicles/new/': { highlights: [null, ''] },
  '/common/articles/': { content: '' },
}

beforeAll(async () => {
  vi.mocked(request).mockImplementation(async ({ url }) => {
    const other = Object.entries(others).find(([path]) => url.includes(path))?.[1]
    const data = { ...reply, ...other }
    return { status: 200, headers: {}, body: JSON.stringify({ code: 0, data }) }
  })
  defineRoutes(ROUTES, pages)
  await setLocale('en')
  agreePrivacy()
  saveTokens('token', 'refresh', 0, 0)
  await loadSession()
})

test.each(Object.keys(pages))('%s shows records with nothing in them', async (path) => {
  const faults = [vi.spyOn(console, 'error'), vi.spyOn(console, 'warn')]
  mount(PageLayers)
  await preloadPage(path)
  await relaunch(`/${path}?id=1&seriesId=1`)
  await wait(300)
  expect(faults.flatMap(({ mock }) => mock.calls)).toEqual([])
  expect(document.body.innerText).not.toMatch(/NaN|undefined|null|Invalid|\[object/)
})

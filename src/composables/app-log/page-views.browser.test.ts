/*
 * Walks through real navigation in a browser and checks which page views reach the backend call,
 * which is mocked and fails each time. The steps build on one another: what counts depends on the
 * page counted last, so their order matters.
 */
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { postPageView } from '@/api/platform'
import { setLocale } from '@/locale/locale'
import { emitAppEvent } from '@/platform/app-hooks'
import { whenQuiet } from '@/platform/idle'
import { addNavigationInterceptor, goBack, openPage, relaunch } from '@/platform/pages/navigation'
import { defineRoutes } from '@/platform/pages/route-table'
import { installPageViewTracking, trackPageView } from './page-views'

vi.mock('@/api/platform', () => ({
  postPageView: vi.fn(() => Promise.reject(new Error('offline'))),
}))

/** The paths counted since the last look; they are sent once nothing else is to be done. */
const counted = async () => {
  await whenQuiet()
  const { calls } = vi.mocked(postPageView).mock
  return calls.splice(0).map(([{ pagePath }]) => pagePath)
}

test('each page that is asked for counts once, and a return counts it again', async () => {
  const page = () => Promise.resolve({ default: () => h('p') })
  defineRoutes([{ path: 'a' }, { path: 'b' }], { a: page, b: page })
  // Added before the tracking, so that a page stopped here is not counted.
  addNavigationInterceptor('forward', ({ url }) => !url.includes('stopped'))
  installPageViewTracking()

  trackPageView('a')
  await relaunch('/a')
  expect(await counted()).toEqual(['/a'])
  await openPage('/b?id=1')
  await openPage('/b?id=1')
  await openPage('/b?id=2#top')
  await openPage('/b?stopped')
  // The second opening repeats the first, while id=2 differs; the part after # plays no role.
  expect(await counted()).toEqual(['/b', '/b'])
  await goBack(2)
  expect(await counted()).toEqual(['/b'])
  // This step lands on id=1 again, which was counted last and adds nothing; the next one reaches
  // a.
  await goBack()
  await goBack()
  expect(await counted()).toEqual(['/a'])
  await setLocale('ru')
  expect(await counted()).toEqual(['/a'])

  emitAppEvent('hide', undefined)
  await openPage('/b')
  expect(await counted()).toEqual([])
})

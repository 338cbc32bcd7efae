/*
 * Checks when a newer version is offered, put off and looked for again, with the backend's answer
 * mocked. The store is loaded once, so its offer, its status and what it has stored pass from test
 * to test unless they are cleared after each.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { fetchAppVersion } from '@/api/platform'
import {
  appUpdateStatus,
  checkAppUpdate,
  checkAppUpdateWhenDue,
  dismissAppUpdate,
  pendingAppUpdate,
  STORAGE_KEY_APP_UPDATE_CHECKED_AT,
} from './app-update'

vi.mock('@/api/platform', () => ({ fetchAppVersion: vi.fn() }))

const version = (latestVersionCode: string, fields = {}) => ({
  latestVersion: '',
  latestVersionCode,
  updateType: 'app',
  updateLog: '',
  updateUrl: 'https://example.com/',
  forceUpdate: false,
  wgtUrl: '',
  wgtSize: 0,
  wgtMd5: '',
  ...fields,
})

const offeredCode = () => pendingAppUpdate.value?.latestVersionCode

async function checkByItself() {
  // Without a stored start the last check counts as long ago, so the three-second limit does not
  // stop this one.
  localStorage.removeItem(STORAGE_KEY_APP_UPDATE_CHECKED_AT)
  await checkAppUpdateWhenDue()
}

afterEach(() => {
  // Must come before the storage is cleared, since dismissing an optional offer stores its code as
  // skipped. A forced offer left pending would make the next automatic check reopen the dialog
  // without a request.
  dismissAppUpdate()
  localStorage.clear()
  vi.mocked(fetchAppVersion).mockReset()
})

test.each([
  ['there is none', () => Promise.resolve(version('2', { updateType: 'none' })), 'latest'],
  ['it cannot be had', () => Promise.resolve(version('2', { updateUrl: '' })), 'latest'],
  ['there is one', () => Promise.resolve(version('2')), 'new'],
  ['nobody answers', () => Promise.reject(new Error('offline')), ''],
])('a user who asks for a new version learns that %s', async (_, reply, status) => {
  vi.mocked(fetchAppVersion).mockImplementation(reply)
  const check = checkAppUpdate(true)
  // The status is set before the first `await`, so it can be read while the reply is still
  // pending.
  expect(appUpdateStatus.value).toBe('checking')
  await check
  expect(appUpdateStatus.value).toBe(status)
  expect(offeredCode()).toBe(status === 'new' ? '2' : undefined)
})

test('a version that was put off is offered again only when asked for, unless it is forced', async () => {
  vi.mocked(fetchAppVersion).mockResolvedValue(version('2'))
  await checkByItself()
  expect(offeredCode()).toBe('2')
  dismissAppUpdate()
  await checkByItself()
  expect(offeredCode()).toBeUndefined()
  await checkAppUpdate(true)
  expect(offeredCode()).toBe('2')

  // Version 2 stays marked as skipped, so only `forceUpdate` can bring it back in the automatic
  // check below.
  dismissAppUpdate()
  vi.mocked(fetchAppVersion).mockResolvedValue(version('2', { forceUpdate: true }))
  await checkByItself()
  expect(offeredCode()).toBe('2')
})

test('returns to the front within three seconds check once, even when the clock was put back', async () => {
  vi.mocked(fetchAppVersion).mockResolvedValue(version('2', { updateType: 'none' }))
  await checkByItself()
  await checkAppUpdateWhenDue()
  expect(fetchAppVersion).toHaveBeenCalledTimes(1)
  // A clock put back by an hour leaves such a start in the future. A plain difference would be
  // about -3,600,000 ms, below the limit, and would block checks until the clock caught up.
  localStorage.setItem(STORAGE_KEY_APP_UPDATE_CHECKED_AT, String(Date.now() + 3_600_000))
  await checkAppUpdateWhenDue()
  expect(fetchAppVersion).toHaveBeenCalledTimes(2)
})

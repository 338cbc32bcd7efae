import { beforeEach, expect, test, vi } from 'vitest'
import { fetchNotifications, Notification, NotificationPage } from '@/api/notifications'
import { setLocale } from '@/locale/locale'
import { notificationCache } from './message-cache'

vi.mock('@/api/notifications', async (importOriginal) => ({
  ...(await importOriginal<object>()),
  fetchNotifications: vi.fn(),
}))

const ids = Array.from({ length: 260 }, (_, index) => 260 - index)

beforeEach(async () => {
  await setLocale('en')
  vi.mocked(fetchNotifications).mockImplementation(async ({ page = 1, pageSize = 20 } = {}) => {
    const list = ids.slice((page - 1) * pageSize, page * pageSize)
    return {
      ...NotificationPage,
      total: ids.length,
      list: list.map((id) => ({ ...Notification, id })),
    }
  })
})

test('an old notice is found however far back it is, and stands among those of its language', async () => {
  expect(await notificationCache.read(1)).toMatchObject({ id: 1 })
  expect(notificationCache.all()).toHaveLength(200)
  // The first ones have left the cache again.
  expect(await notificationCache.read(260)).toMatchObject({ id: 260 })
  expect(await notificationCache.read(999)).toBeUndefined()

  await setLocale('ru')
  expect(await notificationCache.read(260)).toMatchObject({ id: 260 })
  expect(notificationCache.all()).toHaveLength(50)
})

test('a notice that is forgotten while a list is on its way does not come back with it', async () => {
  const stale = { ...NotificationPage, total: 1, list: [{ ...Notification, id: 500 }] }
  vi.mocked(fetchNotifications).mockResolvedValueOnce(stale)
  const loading = notificationCache.load()
  notificationCache.forget(500)
  expect((await loading).list).not.toContainEqual(expect.objectContaining({ id: 500 }))
  expect(notificationCache.all()).not.toContainEqual(expect.objectContaining({ id: 500 }))
})

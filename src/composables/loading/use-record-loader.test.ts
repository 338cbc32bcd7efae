import { expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref, shallowRef, type Ref } from 'vue'
import { ApiError } from '@/api/api-error'
import { getAccessToken } from '@/api/tokens'
import { isGuest, loadSession, sessionHasToken } from '@/stores/session'
import { useRecordLoader } from './use-record-loader'

vi.mock('@/stores/session', async () => {
  const { ref } = await import('vue')
  return { isGuest: ref(false), sessionHasToken: ref(true), loadSession: vi.fn() }
})
vi.mock('@/api/tokens', () => ({ getAccessToken: vi.fn(() => '') }))
vi.mock('@/platform/pages/page-stack', () => ({
  pageStack: () => [{ route: 'pages/buyer/order/detail/detail', query: {} }],
}))
const guest = isGuest as Ref<boolean>

/** A backend that answers when it is told to, in any order. */
function startLoader() {
  const calls: { resolve: (found: string) => void; reject: (failure: Error) => void }[] = []
  const language = ref('en')
  const loader = effectScope().run(() =>
    useRecordLoader(
      () => new Promise<string>((resolve, reject) => calls.push({ resolve, reject })),
      { needs: 'user', reloadOn: [language] },
    ),
  )!
  return { ...loader, calls, language }
}

test('a late reply brings back neither an older language nor an older failure', async () => {
  const { record, loading, failed, load, calls, language } = startLoader()
  const first = load()
  language.value = 'ru'
  await nextTick()
  calls[1]!.resolve('Машина')
  await vi.waitFor(() => expect(record.value).toBe('Машина'))
  calls[0]!.resolve('Car')
  expect(await first).toBe(false)
  expect([record.value, loading.value, failed.value]).toEqual(['Машина', false, false])
})

test('a failed load shows nothing, a failed refresh leaves what is there', async () => {
  const { record, loading, failed, load, refresh, calls } = startLoader()
  const loaded = load()
  calls[0]!.resolve('Car')
  expect(await loaded).toBe(true)

  const refreshed = refresh()
  expect(loading.value).toBe(false)
  calls[1]!.reject(new ApiError(-1, ''))
  expect(await refreshed).toBe(false)
  expect([record.value, failed.value]).toEqual(['Car', false])

  const reloaded = load()
  calls[2]!.reject(new ApiError(-1, ''))
  expect(await reloaded).toBe(false)
  expect([record.value, loading.value, failed.value]).toEqual([undefined, false, true])

  const asked = load()
  calls[3]!.reject(new ApiError(65, 'Not found'))
  expect(await asked).toBe(true)
  expect([record.value, failed.value]).toEqual([undefined, false])
})

test('a change is not undone by what was asked for before it', async () => {
  const { record, load, refresh, update, calls } = startLoader()
  const loaded = load()
  calls[0]!.resolve('plain')
  await loaded

  const refreshed = refresh()
  update(() => 'starred')
  calls[1]!.resolve('plain')
  expect(await refreshed).toBe(false)
  expect(record.value).toBe('starred')
  calls[2]!.resolve('starred and seen')
  await vi.waitFor(() => expect(record.value).toBe('starred and seen'))
})

test('another language is read behind what is shown, another user sees nothing of it', async () => {
  const { record, loading, load, calls, language } = startLoader()
  language.value = 'zh'
  await nextTick()
  expect(calls).toHaveLength(0)
  const loaded = load()
  calls[0]!.resolve('Car')
  await loaded
  language.value = 'ru'
  await nextTick()
  expect([record.value, loading.value]).toEqual(['Car', false])

  guest.value = true
  await nextTick()
  calls[1]!.resolve('Машина')
  await nextTick()
  expect([record.value, loading.value, calls.length]).toEqual([undefined, true, 2])
  guest.value = false
  await nextTick()
  calls[2]!.resolve('Another car')
  await vi.waitFor(() => expect(record.value).toBe('Another car'))
})

test('what is written anew with the same value loads nothing', async () => {
  const language = shallowRef('en')
  const permissions = shallowRef(['publish'])
  const read = vi.fn(async () => 'shop')
  const { load } = useRecordLoader(read, {
    reloadOn: [language, () => permissions.value.join()],
  })
  await load()
  permissions.value = ['publish']
  await nextTick()
  expect(read).toHaveBeenCalledOnce()
  permissions.value = ['publish', 'edit']
  await nextTick()
  expect(read).toHaveBeenCalledTimes(2)
})

test('who is signed in, but whose profile did not come, can try again instead of waiting for ever', async () => {
  const { record, loading, failed, load, calls } = startLoader()
  const hasToken = sessionHasToken as Ref<boolean>
  vi.mocked(getAccessToken).mockReturnValue('token')
  guest.value = true
  hasToken.value = false
  await load()
  expect([loading.value, failed.value, calls.length]).toEqual([false, true, 0])
  expect(loadSession).toHaveBeenCalled()

  hasToken.value = true
  guest.value = false
  await nextTick()
  calls[0]!.resolve('Car')
  await vi.waitFor(() => expect(record.value).toBe('Car'))
})

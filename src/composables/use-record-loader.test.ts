import { expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { ApiError } from '@/api/api-error'
import { useRecordLoader } from './use-record-loader'

/** A backend that answers when it is told to, in any order. */
function startLoader() {
  const calls: { resolve: (found: string) => void; reject: (failure: Error) => void }[] = []
  const language = ref('en')
  const loader = effectScope().run(() =>
    useRecordLoader(
      () => new Promise<string>((resolve, reject) => calls.push({ resolve, reject })),
      [language],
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

/*
 * Checks with a counting loader that a result is kept until the language changes, and a failure
 * not at all.
 */
import { expect, test, vi } from 'vitest'
import { setLocale } from './locale'
import { oncePerLocale } from './once-per-locale'

test('callers share one load a language, and a failed one is tried again', async () => {
  const load = vi.fn(async () => load.mock.calls.length)
  const get = oncePerLocale(load)
  expect(await Promise.all([get(), get()])).toEqual([1, 1])
  await setLocale('ru')
  expect(await get()).toBe(2)

  await setLocale('en')
  load.mockRejectedValueOnce(new Error('offline'))
  await expect(get()).rejects.toThrow('offline')
  // The rejected load was the third call.
  expect(await get()).toBe(4)
})

/*
 * Checks that withTabLock still runs the task when no lock can be had, but does not repeat one
 * that failed.
 */
import { expect, test, vi } from 'vitest'
import { withTabLock } from './tab-lock'

const refuse = () => Promise.reject(new DOMException('site data is blocked', 'SecurityError'))

test.each([
  ['no locks', {}],
  ['locks that refuse', { locks: { request: refuse } }],
])('with %s the task runs all the same', async (_, navigator) => {
  // Without `locks`, reading `request` throws inside the try before the task has started, which
  // leads to the same fallback as a refusal.
  vi.stubGlobal('navigator', navigator)
  const task = vi.fn(async () => 'done')
  expect(await withTabLock('name', task)).toBe('done')
})

test('a task that fails runs once', async () => {
  const request = (_: string, task: () => unknown) => task()
  vi.stubGlobal('navigator', { locks: { request } })
  const task = vi.fn(() => Promise.reject(new Error('failed')))
  await expect(withTabLock('name', task)).rejects.toThrow('failed')
  expect(task).toHaveBeenCalledOnce()
})

/*
 * Walks a mocked user id through sign-outs and sign-ins, noting the running total of callback
 * calls.
 */
import { expect, test, vi } from 'vitest'
import { effectScope, nextTick, type Ref } from 'vue'
import { sessionUserId } from '@/stores/session'
import { onNextUser } from './on-next-user'

vi.mock('@/stores/session', async () => ({ sessionUserId: (await import('vue')).ref(0) }))

test('only another user than the last one is the next', async () => {
  const forget = vi.fn()
  effectScope().run(() => onNextUser(forget))
  const calls = []
  for (const id of [7, 0, 7, 0, 8, 0, 8]) {
    ;(sessionUserId as Ref<number>).value = id
    // The watcher runs on the next flush; without this wait the count would lag behind.
    await nextTick()
    calls.push(forget.mock.calls.length)
  }
  expect(calls).toEqual([0, 0, 0, 0, 1, 1, 1])
})

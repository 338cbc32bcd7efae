/*
 * Covers the realtime half of the poller: a notification reloads the order at once, but not after
 * it has been completed. The event source is mocked, and the test plays its part by calling the
 * handler that the composable registered.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import type { RealtimeEvent } from '@/api/realtime'
import { useRealtimeEvents } from '@/composables/loading/use-realtime-events'
import { useOrderStatusPoller } from './use-order-status-poller'

vi.mock('@/composables/loading/use-realtime-events', () => ({ useRealtimeEvents: vi.fn() }))

test('an order under way is read again as soon as its buyer is told of it', () => {
  // It must return a promise, because the poller calls `catch` on the result.
  const reload = vi.fn(async () => {})
  let status = 'PENDING_PAYMENT'
  const scope = effectScope()
  scope.run(() => useOrderStatusPoller(() => status, reload))
  const tell = (type: string) =>
    vi.mocked(useRealtimeEvents).mock.lastCall![0]({ type, data: null } as RealtimeEvent)

  tell('new_message')
  expect(reload).not.toHaveBeenCalled()
  tell('notification')
  expect(reload).toHaveBeenCalledOnce()
  // The poller reads the status through a getter on each event, so changing the variable is
  // enough; the count stays at one.
  status = 'COMPLETED'
  tell('notification')
  expect(reload).toHaveBeenCalledOnce()
  scope.stop()
})

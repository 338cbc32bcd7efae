import { ORDER_STATUS_CANCELLED, ORDER_STATUS_COMPLETED } from '@/api/order-status'
import { reportMistake } from '@/composables/actions/report-mistake'
import { usePolling } from '@/composables/loading/use-polling'
import { useRealtimeEvents } from '@/composables/loading/use-realtime-events'

const ORDER_POLL_MS = 18_000

const isUnderWay = (status: string) =>
  status !== '' && status !== ORDER_STATUS_COMPLETED && status !== ORDER_STATUS_CANCELLED

/**
 * Keeps following what changes by the hands of others, until it is finished: one order, or the orders in one state.
 *
 * `useOrderStatusPoller(() => order.record.value?.status ?? '', order.refresh)`
 *
 * @param guard whether somebody looks at it
 */
export function useOrderStatusPoller(
  getStatus: () => string,
  reload: () => Promise<unknown>,
  guard: () => boolean = () => true,
): void {
  const isWanted = () => guard() && isUnderWay(getStatus())
  usePolling(reload, ORDER_POLL_MS, isWanted)
  // The order must not say "Awaiting contract" under a notification that the contract is there.
  useRealtimeEvents(({ type }) => {
    if (type === 'notification' && isWanted()) reload().catch(reportMistake)
  })
}

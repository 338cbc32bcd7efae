import type { RealtimeEvent } from '@/api/realtime'
import { useRealtimeEvents } from '@/composables/loading/use-realtime-events'
import { isTabActive } from '@/composables/shell/shell-tabs'

/**
 * Runs when something happens to the shop while its merchant has the tab before him, and when the connection is back:
 * nobody has told of what came before.
 */
export function onShopNews(
  tab: 'home' | 'goods',
  events: readonly RealtimeEvent['type'][],
  follow: () => unknown,
): void {
  const isInSight = isTabActive('merchant', tab)
  const tell = () => void (isInSight.value && follow())
  useRealtimeEvents(({ type }) => events.includes(type) && tell(), tell)
}

import { effectScope } from 'vue'
import type { RealtimeEvent } from '@/api/realtime'
import { onCallRealtimeEvent, pollCallSignals } from '@/composables/call/incoming-calls'
import { startSignalPollLoop } from '@/composables/call/signal-poll-loop'
import { useRealtimeEvents } from '@/composables/loading/use-realtime-events'
import { takeLaunchPushPayload } from '@/composables/push/open-push'
import { bootPush } from '@/composables/push/push-boot'
import { onAppShow } from '@/platform/app-hooks'

/**
 * Starts all by which others reach the user, for the rest of the run: calls, notifications and messages.
 *
 * @param takeMissed gives what has happened before: a call may ring already
 */
export function startReach(takeMissed: () => readonly RealtimeEvent[]): void {
  effectScope(true).run(() => useRealtimeEvents(onCallRealtimeEvent))
  takeMissed().forEach(onCallRealtimeEvent)
  bootPush()
  startSignalPollLoop()
  onAppShow(() => {
    takeLaunchPushPayload()
    void pollCallSignals()
  })
}

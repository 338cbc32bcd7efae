import { effectScope } from 'vue'
import type { RealtimeEvent } from '@/api/realtime'
import { onAppShow } from '@/platform/app-hooks'
import { onCallRealtimeEvent, pollCallSignals } from './call/incoming-calls'
import { startSignalPollLoop } from './call/signal-poll-loop'
import { takeLaunchPushPayload } from './push/open-push'
import { bootPush } from './push/push-boot'
import { useRealtimeEvents } from './use-realtime-events'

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

import { effectScope } from 'vue'
import type { RealtimeEvent } from '@/api/realtime'
import { onCallRealtimeEvent, pollCallSignals } from '@/composables/call/incoming-calls'
import { startSignalPollLoop } from '@/composables/call/signal-poll-loop'
import { useRealtimeEvents } from '@/composables/loading/use-realtime-events'
import { takeLaunchPushPayload } from '@/composables/push/open-push'
import { bootPush } from '@/composables/push/push-boot'
import { onAppShow } from '@/platform/app-hooks'
import { recheckSession } from '@/stores/session-check'

/**
 * Starts all by which others reach the user, for the rest of the run: calls, notifications and messages.
 *
 * @param takeMissed gives what has happened before: a call may ring already
 */
export function startReach(takeMissed: () => readonly RealtimeEvent[]): void {
  // The backend hangs up on whoever is signed out elsewhere, and a page at rest asks for nothing that would tell.
  effectScope(true).run(() => useRealtimeEvents(onCallRealtimeEvent, () => void recheckSession()))
  takeMissed().forEach(onCallRealtimeEvent)
  bootPush()
  startSignalPollLoop()
  onAppShow(() => {
    takeLaunchPushPayload()
    void pollCallSignals()
  })
}

import { effectScope } from 'vue'
import { onAppShow } from '@/platform/app-hooks'
import { onCallRealtimeEvent, pollCallSignals } from './call/incoming-calls'
import { startSignalPollLoop } from './call/signal-poll-loop'
import { takeLaunchPushPayload } from './push/open-push'
import { bootPush } from './push/push-boot'
import { useRealtimeEvents } from './use-realtime-events'

/** Starts all by which others reach the user, for the rest of the run: calls, notifications and messages. */
export function startReach(): void {
  effectScope(true).run(() => useRealtimeEvents(onCallRealtimeEvent))
  bootPush()
  startSignalPollLoop()
  onAppShow(() => {
    takeLaunchPushPayload()
    void pollCallSignals()
  })
}

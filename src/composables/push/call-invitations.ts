import { watch } from 'vue'
import { removeNotifications } from '@/platform/device/push'
import { isAppInFront } from './app-in-front'
import { callRoomId, callState } from '../call/call-state'
import { setCallRinging } from './push-banners'
import { parsePushPayload } from './push-payload'

function isOfThisCall(text: string): boolean {
  const payload = parsePushPayload(text)
  return payload?.type === 'call_invite' && payload.room === callRoomId.value
}

/** Takes the notification of a call away once the user sees it ring, or once it rings no more. */
export function clearCallInvitations(): void {
  watch([callState, isAppInFront], ([state, isInFront], [stateBefore]) => {
    const isRinging = state === 'ringing'
    if (!isRinging && stateBefore !== 'ringing') return
    setCallRinging(isRinging)
    if (!isRinging || isInFront) removeNotifications(isOfThisCall)
  })
}

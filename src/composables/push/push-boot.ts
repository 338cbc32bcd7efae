/*
 * Starts the parts of push and call handling in order without waiting for any of them to finish.
 * Steps run through `runBootStep` fail on their own, and registration is tried both now and at
 * each later sign-in.
 */
import { watch } from 'vue'
import { onNotificationTap } from '@/platform/device/push'
import { isGuest } from '@/stores/session'
import { initCallkit } from '../call/callkit'
import { bootImOnce } from '../chat/im-boot'
import { clearCallInvitations } from './call-invitations'
import { openPushPayloadWhenReady, takeLaunchPushPayload } from './open-push'
import { pollVoipToken, syncPushRegistration } from './push-device'

/** A step that fails is told, and the others still run. */
async function runBootStep(name: string, step: () => unknown): Promise<void> {
  try {
    // Awaiting inside the `try` catches a step that throws at once as well as one whose promise
    // rejects.
    await step()
  } catch (error) {
    console.warn(`[push] step fail=${name} msg=${(error as Error | null)?.message ?? null}`)
  }
}

/** Starts call notifications, push notifications and instant messaging; once a run. */
export function bootPush(): void {
  void runBootStep('callkit', initCallkit)
  void runBootStep('voipToken', pollVoipToken)
  onNotificationTap((payload) => openPushPayloadWhenReady(payload))
  clearCallInvitations()
  void runBootStep('takeExt', takeLaunchPushPayload)
  void runBootStep('imBoot', bootImOnce)
  void runBootStep('register', syncPushRegistration)
  // The watcher reacts to changes alone, so a user who is signed in already is covered by the
  // `register` step above; for a guest that step ends without registering.
  watch(isGuest, (guest) => {
    if (!guest) void runBootStep('register-on-login', syncPushRegistration)
  })
}

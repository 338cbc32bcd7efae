import { watch } from 'vue'
import { translate } from '@/locale/locale'
import { takeLaunchPayload } from '@/platform/device/push'
import { showToast } from '@/platform/device/toast'
import { openPage } from '@/platform/pages/navigation'
import { isAnythingUnsaved } from '@/platform/pages/unsaved-pages'
import { isGuest, isMerchant, knownUserId } from '@/stores/session'
import { PAGE_LAUNCH, PAGE_LOGIN } from '@/utils/page-paths'
import { createRepeatGuard } from '@/utils/repeat-guard'
import { minimizeCall } from '../call/call-mini'
import { callInCall, callRoomId } from '../call/call-state'
import { openIncomingCall } from '../call/incoming-calls'
import { markNotificationsRead } from '../messages/read-notifications'
import { openPageOnce, whenAppPageReady } from '../navigation/open-page-once'
import { openShellTab } from '../navigation/open-shell-tab'
import { parsePushPayload, pushPageUrl, pushRouteTarget, type PushPayload } from './push-payload'

const isRepeatedPayload = createRepeatGuard()
/** The last notification that a guest has tapped; it waits for the sign-in. */
let pendingPayload: PushPayload | undefined
let isSignInWatched = false

/** Shows the messages in the shell of the user's role. */
export async function openMessageTab(): Promise<void> {
  await knownUserId()
  // Over what was typed, which is still there on the way back.
  const open = isAnythingUnsaved() ? openPage : undefined
  openShellTab(isMerchant.value ? 'merchant' : 'buyer', 'message', open)
}

/** Opens the page that a notification is about. Who sees that has read its notice. */
function openSubject(payload: PushPayload): void {
  if (payload.noticeId) void markNotificationsRead([payload.noticeId])
  openPageOnce(pushPageUrl(payload, isMerchant.value))
}

function openPendingPayload() {
  const payload = pendingPayload
  // A merchant who waits for the approval has signed in and is still a guest.
  if (!payload || isGuest.value) return
  pendingPayload = undefined
  openSubject(payload)
}

function openAfterSignIn(payload: PushPayload) {
  pendingPayload = payload
  showToast(translate('common.pushSignInFirst'), { position: 'bottom' })
  if (isSignInWatched) return
  isSignInWatched = true
  watch(isGuest, (guest) => {
    // What opened above the login page would be closed with it.
    if (!guest) whenAppPageReady(openPendingPayload, undefined, 0, [PAGE_LAUNCH, PAGE_LOGIN])
  })
}

/** Opens what a notification is about: its page, at once or after signing in, or the messages when it names none. */
export async function openFromPushPayload(text: string): Promise<void> {
  if (isRepeatedPayload(text)) return
  const payload = parsePushPayload(text)
  const target = payload ? pushRouteTarget(payload) : 'messageCenter'
  if (!payload || target === 'messageCenter') return openMessageTab()
  // Its buyer and its dealer see different pages.
  if (target === 'orderDetail') await knownUserId()
  if (isGuest.value) return openAfterSignIn(payload)
  const isCalling = callInCall.value && callRoomId.value !== payload.room
  if (target === 'call' && !isCalling) {
    void openIncomingCall(payload.bizId, payload.kind, payload.room)
    return
  }
  // A chat would show the call that goes on in place of its messages.
  if (callInCall.value) await minimizeCall()
  // Whoever calls meanwhile can be written to.
  openSubject(target === 'call' ? { ...payload, type: 'new_message' } : payload)
}

/** The same as soon as the app has a page that stays; "" stands for no notification. */
export function openPushPayloadWhenReady(text: string, tries = 0): void {
  if (!text) return
  whenAppPageReady(
    () => void openFromPushPayload(text),
    () => void openFromPushPayload(''),
    tries,
  )
}

/** Opens what the notification is about with which the user opened the app or came back to it. */
export function takeLaunchPushPayload(): void {
  openPushPayloadWhenReady(takeLaunchPayload())
}

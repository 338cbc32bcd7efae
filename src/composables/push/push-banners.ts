import { onScopeDispose } from 'vue'
import { removeNotifications, showPushInFront } from '@/platform/device/push'
import { whenAppPageReady } from '../navigation/open-page-once'
import { parsePushPayload, pushRouteTarget } from './push-payload'

let messageTabShowing = false
let chatPageShowing = false
let callRinging = false
let openForms = 0

/** A notification over the place that shows the same message would only be in the way. */
function updateBanners() {
  showPushInFront(!messageTabShowing && !chatPageShowing && !callRinging && openForms === 0)
}

// Not over the launch page. After a reload there may be no shell that tells what it shows.
showPushInFront(false)
whenAppPageReady(updateBanners)

/** For a long form: a tap on a notification could cost what was typed, also while another page lies over the form. */
export function useNoBanners(): void {
  openForms++
  updateBanners()
  onScopeDispose(() => {
    openForms--
    updateBanners()
  })
}

/** For both shells, at every show and tab change. */
export function setMessageTabShowing(showing: boolean): void {
  messageTabShowing = showing
  updateBanners()
}

/** For the chat page, while the user sees it. */
export function setChatPageShowing(showing: boolean): void {
  chatPageShowing = showing
  updateBanners()
}

/** Takes away the notifications of what the user reads in its chat now. */
export function clearChatNotifications(conversationId: number): void {
  removeNotifications((text) => {
    const payload = parsePushPayload(text)
    return payload?.bizId === conversationId && pushRouteTarget(payload) === 'chat'
  })
}

/** For calls, whose own screen tells more than their notification. */
export function setCallRinging(ringing: boolean): void {
  callRinging = ringing
  updateBanners()
}

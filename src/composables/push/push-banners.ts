import { showPushInFront } from '@/platform/device/push'

let messageTabShowing = false
let chatPageShowing = false
let callRinging = false

/** A notification over the place that shows the same message would only be in the way. */
function updateBanners() {
  showPushInFront(!messageTabShowing && !chatPageShowing && !callRinging)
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

/** For calls, whose own screen tells more than their notification. */
export function setCallRinging(ringing: boolean): void {
  callRinging = ringing
  updateBanners()
}

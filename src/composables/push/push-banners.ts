import { showPushInFront } from '@/platform/device/push'

let messageTabShowing = false
let chatPageShowing = false

/** A notification over the place that shows the same message would only be in the way. */
function updateBanners() {
  showPushInFront(!messageTabShowing && !chatPageShowing)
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

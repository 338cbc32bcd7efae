import { translate } from '@/locale/locale'
import {
  velmorTrtcMiniHide,
  velmorTrtcMiniReanchorCount,
  velmorTrtcMiniSetDuration,
  velmorTrtcMiniShow,
  velmorTrtcMiniState,
  velmorTrtcMiniTapped,
  velmorTrtcReattachRemote,
} from '@/native-modules/velmor-trtc-mini'
import { goBack } from '@/platform/pages/navigation'
import { onAnyPageShow, pageStack } from '@/platform/pages/page-stack'
import { windowInfo } from '@/platform/window-info'
import { PAGE_CALL, PAGE_CHAT } from '@/utils/page-paths'
import { firstChar } from '@/utils/text'
import { CALL_KIND_VIDEO } from './call-signal'
import {
  callConversationId,
  callDurationText,
  callInCall,
  callKind,
  callMiniActive,
  callPeerLabel,
  callRoomId,
  callState,
  dismissCallNotice,
  showCallMessage,
} from './call-state'
import { openCallPage } from './incoming-calls'
import { miniPlace } from './mini-place'

const POLL_MS = 300
/** So many looks in a row that miss the window have it shown anew; so many that find it count that as mended. */
const STABLE_LOOKS = 3
const MOST_SHOWS = 3

let isShown = false
let pollTimer: ReturnType<typeof setTimeout> | undefined
let lastDuration = ''
let misses = 0
let reshows = 0
let goodLooks = 0
let reanchorCount = 0

/** What a failing module gives in place of an answer. */
function ask<T>(question: () => T, neutral: T): T {
  try {
    return question()
  } catch {
    return neutral
  }
}

const isOnTop = (...paths: string[]) => paths.includes(`/${pageStack().at(-1)?.route}`)

function pollLater() {
  clearTimeout(pollTimer)
  pollTimer = setTimeout(pollCallMini, POLL_MS)
}

/** Shows the window; whether it is there. */
export function showCallMini(): boolean {
  const { windowWidth, safeAreaTop } = windowInfo()
  const isVideo = callKind.value === CALL_KIND_VIDEO
  const content = {
    ...miniPlace(callKind.value, windowWidth, safeAreaTop),
    kind: callKind.value,
    durationText: callDurationText.value,
    peerName: isVideo ? callPeerLabel.value : '',
    peerChar: isVideo ? firstChar(callPeerLabel.value) : '',
    label: translate('commonMessageChat.callRestore'),
  }
  const isThere = ask(() => {
    velmorTrtcMiniShow(content)
    return velmorTrtcMiniState() !== ''
  }, false)
  if (!isThere) return false
  isShown = true
  reanchorCount = ask(velmorTrtcMiniReanchorCount, 0)
  misses = goodLooks = 0
  lastDuration = content.durationText
  pollLater()
  return true
}

function fail(reason: string) {
  showCallMessage(translate('commonMessageChat.callMiniFailed'))
  closeCallMini(reason)
}

/** Makes the call small, so that the user can go on in the app. */
export async function minimizeCall(): Promise<void> {
  if (isShown) return
  reshows = 0
  callMiniActive.value = true
  if (isOnTop(PAGE_CALL) && !(await goBack())) return closeCallMini('back-fail')
  if (!showCallMini()) fail('show-failed')
}

/** Whether the window is there, after it has been shown anew if need be. */
function lookAfterWindow(): 'there' | 'missing' | 'shown anew' | 'lost' {
  if (ask(velmorTrtcMiniState, '')) {
    misses = 0
    if (++goodLooks >= STABLE_LOOKS) reshows = 0
    return 'there'
  }
  if (++misses < STABLE_LOOKS) return 'missing'
  misses = 0
  return ++reshows <= MOST_SHOWS && showCallMini() ? 'shown anew' : 'lost'
}

function pollCallMini(): void {
  if (!isShown) return
  if (callState.value === 'idle') return closeCallMini('poll-idle')
  const count = ask(velmorTrtcMiniReanchorCount, 0)
  if (count !== reanchorCount) {
    reanchorCount = count
    ask(velmorTrtcReattachRemote, undefined)
  }
  const window = lookAfterWindow()
  if (window === 'shown anew') return
  if (window === 'lost') return fail('poll-miss')
  if (ask(velmorTrtcMiniTapped, false)) {
    closeCallMini()
    return openCallPage(callConversationId.value, callKind.value, callRoomId.value)
  }
  if (callDurationText.value !== lastDuration) {
    lastDuration = callDurationText.value
    ask(() => velmorTrtcMiniSetDuration(lastDuration), undefined)
  }
  pollLater()
}

export function closeCallMini(reason = ''): void {
  console.warn(`[mini-diag] closeCallMini reason=${reason} state=${callState.value}`)
  callMiniActive.value = false
  if (!isShown) return
  isShown = false
  clearTimeout(pollTimer)
  ask(velmorTrtcMiniHide, undefined)
}

// A page that comes over the call screen, or takes its place, leaves the call in sight: nobody is heard unawares. What
// has become of a call that is over was read on the page before.
onAnyPageShow(() => {
  if (isOnTop(PAGE_CALL)) {
    if (callMiniActive.value) closeCallMini('call page')
  } else if (!callInCall.value) dismissCallNotice()
  else if (!callMiniActive.value && !isOnTop(PAGE_CHAT)) void minimizeCall()
})

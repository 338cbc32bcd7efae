import { onScopeDispose, watch, type Ref } from 'vue'
import type { ChatMessage } from '../chat/chat-message'
import { useActions } from '../actions/use-actions'
import { dispatchCallSignal, startChatCall } from './call-engine'
import { onCallRecord } from './call-sender'
import { CALL_ACTION_INVITE, type CallKind } from './call-signal'
import { callState } from './call-state'
import { isRingTime } from './call-timers'
import { pickCallSignal, withoutAnswered } from './signal-pick'

interface ChatCallOptions {
  conversationId: number
  /** The viewer only looks on where others talk: nobody is called. */
  readOnly: boolean
  peerName: () => string
  /** The messages that are there, oldest first. */
  rows: Readonly<Ref<readonly ChatMessage[]>>
  loading: Readonly<Ref<boolean>>
  refresh: () => Promise<unknown>
}

/** Acts on the signals of calls that come into an open chat, and gives the way to call the other one. */
export function useChatCalls(options: ChatCallOptions) {
  const { conversationId, peerName, rows, loading } = options
  let chatCallWatermark = 0
  let chatCallPrimed = false

  /** What was there when the chat was loaded is past, and so is all that is older and read later. */
  function nextChatCallSignal() {
    const refs = rows.value.map(({ id, msgType, out, call, createdAt }) => {
      // An invitation can be read long after its call, when the line was away.
      const isPast = call?.action === CALL_ACTION_INVITE && !isRingTime(createdAt)
      return { id, msgType, out, signal: isPast ? undefined : call }
    })
    const pick = pickCallSignal(withoutAnswered(refs), chatCallWatermark, chatCallPrimed)
    chatCallWatermark = chatCallPrimed ? pick.watermark : Math.max(0, ...refs.map(({ id }) => id))
    chatCallPrimed = true
    return pick
  }

  const { startCall } = useActions({
    async startCall(kind: CallKind) {
      if (options.readOnly) return false
      await startChatCall(conversationId, peerName(), rows.value, kind)
      return callState.value !== 'idle'
    },
  })

  if (!options.readOnly) {
    onScopeDispose(onCallRecord(options.refresh))
    watch([rows, loading], () => {
      if (!loading.value)
        return void dispatchCallSignal(nextChatCallSignal(), conversationId, peerName())
      chatCallWatermark = 0
      chatCallPrimed = false
    })
  }
  return { startCall }
}

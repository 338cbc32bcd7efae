import { watch, type Ref } from 'vue'
import type { ChatMessage } from '../chat/chat-message'
import { dispatchCallSignal } from './call-engine'
import { pickCallSignal, withoutAnswered } from './signal-pick'

interface ChatSignalOptions {
  conversationId: number
  peerName: string
  /** The messages that are there, oldest first. */
  rows: Readonly<Ref<readonly ChatMessage[]>>
  loading: Readonly<Ref<boolean>>
}

/** Acts on the signals of calls that come into an open chat. What was there when it was loaded is past. */
export function useChatCallSignals({ conversationId, peerName, rows, loading }: ChatSignalOptions) {
  let chatCallWatermark = 0
  let chatCallPrimed = false

  function nextChatCallSignal() {
    const refs = rows.value.map(({ id, msgType, out, call }) => ({
      id,
      msgType,
      out,
      signal: call,
    }))
    const pick = pickCallSignal(withoutAnswered(refs), chatCallWatermark, chatCallPrimed)
    chatCallWatermark = pick.watermark
    chatCallPrimed = true
    return pick
  }

  watch([rows, loading], () => {
    if (!loading.value)
      return void dispatchCallSignal(nextChatCallSignal(), conversationId, peerName)
    chatCallWatermark = 0
    chatCallPrimed = false
  })
}

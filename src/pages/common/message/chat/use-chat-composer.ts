/*
 * Joins the text field, the panels below it, the card picker and the calls into one object for the
 * view. The draft comes from the conversation's send queue, so it outlives this composer. Picking
 * a kind of card passes from the input to the picker, and the picked card goes out through
 * `sendCard`.
 */
import { computed, reactive, watch } from 'vue'
import type { CardPickRow } from '@/components/card-pick/card-pick-page'
import type { CallKind } from '@/composables/call/call-signal'
import { callInCall } from '@/composables/call/call-state'
import { hideKeyboard } from '@/platform/keyboard'
import { useLayer } from '@/platform/pages/use-layer'
import { chatToolItems } from './chat-tools'
import { sendQueueOf } from './send-queue'
import { useChatCardPick } from './use-chat-card-pick'
import { PANEL_EXTEND, PANEL_NONE, useChatInput } from './use-chat-input'
import { useChatPanelLayout } from './use-chat-panel-layout'
import type { useChatSend } from './use-chat-send'

export type ChatComposer = ReturnType<typeof useChatComposer>

/** Where messages are written and picked; for the `chat-composer`. */
export function useChatComposer(
  conversationId: number,
  { sendText, sendToolMedia, sendCard }: ReturnType<typeof useChatSend>,
  startCall: (kind: CallKind) => void,
) {
  const cards = useChatCardPick(conversationId, sendCard)
  const { role, peerName, resolveRole, pick, openPick, onPick } = cards
  const { draft } = sendQueueOf(conversationId)
  const input = useChatInput({ draft, sendText, sendToolMedia, openPick, startCall })
  const layout = useChatPanelLayout(input.panelKind)
  // Any open panel counts as a layer, so going back closes the panel first.
  useLayer({ isOpen: () => input.panelKind.value !== PANEL_NONE, back: input.closePanel })

  // Whoever has talked finds the messages, with the call's record below them.
  watch(callInCall, (inCall) => {
    // Acts when a call begins; its end changes nothing here.
    if (!inCall) return
    input.closePanel()
    if (layout.inputFocused.value) hideKeyboard()
  })

  return reactive({
    ...input,
    ...layout,
    role,
    peerName,
    toolItems: computed(() => chatToolItems(role.value)),
    resolveRole,
    pick,
    // Returns to the panel of tools at once, without waiting for the card to be sent.
    onPickCard(row: CardPickRow) {
      input.panelKind.value = PANEL_EXTEND
      onPick(row)
    },
  })
}

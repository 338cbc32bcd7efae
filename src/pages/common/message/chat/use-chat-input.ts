import { ref, watch } from 'vue'
import {
  CALL_KIND_AUDIO,
  CALL_KIND_VIDEO,
  TOOL_CALL_AUDIO,
  TOOL_CALL_VIDEO,
  type CallKind,
} from '@/composables/call/call-signal'
import type { ScrollAreaEvent } from '@/platform/elements/element-events'
import { hideKeyboard } from '@/platform/keyboard'
import { deleteLastChar } from '@/utils/text'
import { PICK_KINDS } from './chat-tools'

/** What stands in the keyboard's place. */
export const PANEL_NONE = ''
export const PANEL_EMOJI = 'emoji'
export const PANEL_EXTEND = 'extend'
export const PANEL_PICK = 'pick'

export type PanelKind =
  typeof PANEL_NONE | typeof PANEL_EMOJI | typeof PANEL_EXTEND | typeof PANEL_PICK

export interface ChatInputOptions {
  sendText: (text: string) => Promise<unknown>
  sendToolMedia: (toolKey: string) => Promise<unknown>
  startCall: (kind: CallKind) => void
  openPick: (pickKind: string) => void
}

const CALL_KINDS: Readonly<Record<string, CallKind>> = {
  [TOOL_CALL_AUDIO]: CALL_KIND_AUDIO,
  [TOOL_CALL_VIDEO]: CALL_KIND_VIDEO,
}

/** So far the reader scrolls before a panel is in the way. */
const SCROLL_PX = 8

/** What the user writes, and the panel that is open below it. */
export function useChatInput({ sendText, sendToolMedia, startCall, openPick }: ChatInputOptions) {
  const draft = ref('')
  const panelKind = ref<PanelKind>(PANEL_NONE)
  /** How far from the end the list stood when the panel opened: what comes in moves the list, but not away from it. */
  let distance: number | undefined

  watch(panelKind, () => (distance = undefined))

  function closePanel(): void {
    panelKind.value = PANEL_NONE
  }

  function onTogglePanel(kind: PanelKind): void {
    panelKind.value = panelKind.value === kind ? PANEL_NONE : kind
    if (panelKind.value) hideKeyboard()
  }

  function onListScroll({ detail: { scrollHeight, scrollTop } }: ScrollAreaEvent): void {
    if (!panelKind.value) return
    distance ??= scrollHeight - scrollTop
    if (Math.abs(scrollHeight - scrollTop - distance) > SCROLL_PX) closePanel()
  }

  function onSend(): void {
    const text = draft.value
    if (!text.trim()) return
    draft.value = ''
    void sendText(text)
  }

  function onToolTap(toolKey: string): void {
    const [callKind, pickKind] = [CALL_KINDS[toolKey], PICK_KINDS[toolKey]]
    if (callKind) startCall(callKind)
    else if (pickKind) {
      panelKind.value = PANEL_PICK
      openPick(pickKind)
    } else void sendToolMedia(toolKey)
  }

  return {
    draft,
    panelKind,
    closePanel,
    onTogglePanel,
    onListScroll,
    onDraftInput: (text: string) => void (draft.value = text),
    onSend,
    onToolTap,
    onPickEmoji: (emoji: string) => void (draft.value += emoji),
    onEmojiDelete: () => void (draft.value = deleteLastChar(draft.value)),
    onSuggestionPick: (text: string) => void (draft.value = text),
  }
}

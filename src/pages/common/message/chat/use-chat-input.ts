import { ref, type Ref } from 'vue'
import {
  CALL_KIND_AUDIO,
  CALL_KIND_VIDEO,
  TOOL_CALL_AUDIO,
  TOOL_CALL_VIDEO,
  type CallKind,
} from '@/composables/call/call-signal'
import { hideKeyboard } from '@/platform/keyboard'
import { deleteLastChar, truncateText } from '@/utils/text'
import { LONGEST_TEXT } from '@/utils/text-limits'
import { PICK_KINDS } from './chat-tools'

/** What stands in the keyboard's place. */
export const PANEL_NONE = ''
export const PANEL_EMOJI = 'emoji'
export const PANEL_EXTEND = 'extend'
export const PANEL_PICK = 'pick'

export type PanelKind =
  typeof PANEL_NONE | typeof PANEL_EMOJI | typeof PANEL_EXTEND | typeof PANEL_PICK

export interface ChatInputOptions {
  /** What is written and not sent. */
  draft: Ref<string>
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
export function useChatInput({
  draft,
  sendText,
  sendToolMedia,
  startCall,
  openPick,
}: ChatInputOptions) {
  const panelKind = ref<PanelKind>(PANEL_NONE)
  let touchedAt = 0

  /** What is picked comes on top of what was typed. */
  const write = (text: string) => void (draft.value = truncateText(text, LONGEST_TEXT))

  function closePanel(): void {
    panelKind.value = PANEL_NONE
  }

  function onTogglePanel(kind: PanelKind): void {
    panelKind.value = panelKind.value === kind ? PANEL_NONE : kind
    if (panelKind.value) hideKeyboard()
  }

  /** For the list. It also scrolls by itself, when something comes in: only the reader's hand closes the panel. */
  const listListeners = {
    onTouchstartPassive({ touches }: TouchEvent) {
      touchedAt = touches[0]!.clientY
    },
    onTouchmovePassive({ touches }: TouchEvent) {
      if (Math.abs(touches[0]!.clientY - touchedAt) > SCROLL_PX) closePanel()
    },
    onWheelPassive: closePanel,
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
    listListeners,
    onDraftInput: write,
    onSend,
    onToolTap,
    onPickEmoji: (emoji: string) => write(draft.value + emoji),
    onEmojiDelete: () => write(deleteLastChar(draft.value)),
    onSuggestionPick: write,
  }
}

/*
 * Decides what a long press on a message offers and carries out the chosen action. Opening fixes
 * the list of actions and remembers the id of the message; an action looks the message up again by
 * that id, closes the menu and then does its work. Requests come before changes to the list, so
 * one that fails leaves the rows as they were.
 */
import { ref } from 'vue'
import { deleteMessage, recallMessage } from '@/api/conversations'
import { useActions } from '@/composables/actions/use-actions'
import type { ChatMessage } from '@/composables/chat/chat-message'
import { bumpUnreadChanged } from '@/composables/messages/use-unread-total'
import { translate, type MessageKey } from '@/locale/locale'
import { copyText as copyToClipboard } from '@/platform/device/clipboard'
import { showToast } from '@/platform/device/toast'
import { backendNow } from '@/utils/backend-clock'
import { parseDateTime } from '@/utils/date-format'

export const MENU_COPY = 'copy'
export const MENU_RECALL = 'recall'
export const MENU_DELETE = 'delete'

export interface ChatMenuAction {
  key: typeof MENU_COPY | typeof MENU_RECALL | typeof MENU_DELETE
  /** Of the kit's icon font. */
  icon: string
  labelKey: MessageKey
}

export interface ChatMenuOptions {
  readOnly: boolean
  /**
   * Undefined for a row that is no longer there: then no menu opens, and an action ends without
   * effect.
   */
  rowById: (id: number) => ChatMessage | undefined
  dropRow: (id: number) => void
  refresh: () => Promise<unknown>
}

/**
 * The limit itself still counts: a message exactly 120,000 ms old can be recalled, one of 120,001
 * ms cannot.
 */
const RECALLABLE_MS = 120_000

const COPY: ChatMenuAction = {
  key: MENU_COPY,
  icon: 'copy',
  labelKey: 'commonMessageChat.actionCopy',
}
const RECALL: ChatMenuAction = {
  key: MENU_RECALL,
  icon: 'undo',
  labelKey: 'commonMessageChat.actionRecall',
}
const DELETE: ChatMenuAction = { key: MENU_DELETE, icon: 'delete', labelKey: 'common.delete' }

function isRecallable({ out, createdAt }: ChatMessage): boolean {
  const sentAt = parseDateTime(createdAt)
  // A time that does not parse to a positive number rules recalling out, whatever the clock says.
  return out && sentAt > 0 && backendNow() - sentAt <= RECALLABLE_MS
}

/** What can be done with a message, from its long press on. */
function menuActionsOf(message: ChatMessage | undefined, readOnly: boolean): ChatMenuAction[] {
  if (!message || message.isRecalled) return []
  const { kind, text, call, id, out } = message
  // The backend changes only what it has, and only for the two who talk.
  const isOwn = !readOnly && id > 0
  // A negative id marks a row the backend does not have. Only the writer's own can be given up, so
  // an incoming row with id -3 offers no deletion.
  const isUnsent = out && id < 0
  return [
    ...(kind === 'text' && text && !call ? [COPY] : []),
    ...(isOwn && isRecallable(message) ? [RECALL] : []),
    ...(isOwn || isUnsent ? [DELETE] : []),
  ]
}

/** The menu of one message at a time. */
export function useChatMenu({ readOnly, rowById, dropRow, refresh }: ChatMenuOptions) {
  // 0 stands for a closed menu, as no row that opens one has that id.
  const menuId = ref(0)
  const menuActions = ref<readonly ChatMenuAction[]>([])

  async function copyText(text: string): Promise<void> {
    if (text && (await copyToClipboard(text))) showToast(translate('commonMessageChat.copied'))
  }

  function openMenu(id: number): void {
    // The actions are worked out once, on opening. A recall offered at 119 seconds stays in an
    // open menu after the two minutes are over.
    menuActions.value = menuActionsOf(rowById(id), readOnly)
    menuId.value = menuActions.value.length > 0 ? id : 0
  }

  function closeMenu(): void {
    menuId.value = 0
  }

  const { onMenuAction } = useActions({
    async onMenuAction(key: ChatMenuAction['key']) {
      // The message has to be read before closing, which sets the id to 0.
      const message = rowById(menuId.value)
      closeMenu()
      if (!message) return false
      if (key === MENU_COPY) await copyText(message.text)
      if (key === MENU_RECALL) {
        await recallMessage(message.id)
        // Nothing here marks the row as recalled; the refresh has to bring that. If the recall is
        // refused, neither it nor the bump below runs.
        await refresh()
      }
      if (key === MENU_DELETE) {
        // A row with a negative id skips the request and is just dropped.
        if (message.id > 0) await deleteMessage(message.id)
        dropRow(message.id)
      }
      // The message centre quotes the last message.
      if (key !== MENU_COPY) bumpUnreadChanged()
    },
  })

  return {
    menuActions,
    isMenuOpenOf: (id: number) => menuId.value === id,
    openMenu,
    closeMenu,
    onMenuAction,
    copyText,
  }
}

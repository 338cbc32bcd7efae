/*
 * Pages through the blacklist as display rows and lifts a block once its question is confirmed.
 * Entries become rows through buildRow, and the user id is the key both for the list and for
 * taking a row out after an unblock. The footer follows the rows, the total and the completeness
 * of the list.
 */
import { computed } from 'vue'
import { fetchBlacklist, removeFromBlacklist, type BlacklistEntry } from '@/api/blacklist'
import { useQuestion } from '@/composables/actions/use-question'
import { forgetConversation } from '@/composables/chat/conversation-lookup'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { monthDayTimeText } from '@/stores/time-texts'
import { joinNonEmpty } from '@/utils/text'

export interface BlockedUserRow {
  userId: number
  name: string
  avatarUrl: string
  /** When the user was blocked. */
  timeText: string
  /** 0 when there is none. */
  conversationId: number
}

/**
 * An entry with an empty nickname gets the translated text for unnamed users.
 */
function buildRow(entry: BlacklistEntry): BlockedUserRow {
  return {
    userId: entry.userId,
    name: entry.nickname || translate('commonBlockedUsers.unnamed'),
    avatarUrl: entry.avatar,
    timeText: monthDayTimeText(entry.createdAt),
    conversationId: entry.conversationId,
  }
}

/** Whom the signed-in user has blocked in chat, and the way back. */
export function useBlockedUsers() {
  const list = useListLoader({
    fetchPage: (paging) => fetchBlacklist(paging),
    toRows: (entries) => entries.map(buildRow),
    keyOf: (row) => row.userId,
    needs: 'user',
  })
  const { rows, total, isComplete } = list

  const { ask: askUnblock, dialog: unblocking } = useQuestion(async (row: BlockedUserRow) => {
    // The server comes first: if this throws, the row and the conversation stay and no toast
    // claims success.
    await removeFromBlacklist(row.userId)
    list.removeRow(row.userId)
    forgetConversation(row.conversationId)
    showToast(translate('common.unblockedDone'))
  })

  // The footer is empty without rows; otherwise it shows the total, joined by a dot with the
  // end-of-list text once everything is loaded.
  return {
    list,
    footerText: computed(() =>
      rows.value.length === 0
        ? ''
        : joinNonEmpty(
            [
              translate('commonBlockedUsers.total', [total.value]),
              isComplete.value ? translate('common.noMore') : '',
            ],
            ' · ',
          ),
    ),
    askUnblock,
    unblocking,
  }
}

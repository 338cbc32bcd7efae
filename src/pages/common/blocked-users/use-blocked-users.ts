import { computed, ref, shallowRef } from 'vue'
import { fetchBlacklist, removeFromBlacklist, type BlacklistEntry } from '@/api/blacklist'
import { tryResolveImageUrl } from '@/api/object-storage'
import { useListLoader } from '@/composables/use-list-loader'
import { translate } from '@/locale/locale'
import { currentTimeZone } from '@/stores/time-zone'
import { formatMonthDayTime, parseDateTime } from '@/utils/date-format'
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

async function buildRow(entry: BlacklistEntry): Promise<BlockedUserRow> {
  return {
    userId: entry.userId,
    name: entry.nickname || translate('commonBlockedUsers.unnamed'),
    avatarUrl: await tryResolveImageUrl(entry.avatar),
    timeText: formatMonthDayTime(parseDateTime(entry.createdAt), currentTimeZone.value),
    conversationId: entry.conversationId,
  }
}

/** Whom the signed-in user has blocked in chat, and the way back. */
export function useBlockedUsers() {
  const list = useListLoader({
    fetchPage: (paging) => fetchBlacklist(paging),
    toRows: (entries: BlacklistEntry[]) => Promise.all(entries.map(buildRow)),
    keyOf: (row) => row.userId,
    needsUser: true,
  })
  const { rows, total, isComplete } = list

  /** The user whom the question is about. */
  const pending = shallowRef<BlockedUserRow>()
  const unblocking = ref(false)

  function askUnblock(row: BlockedUserRow): void {
    if (!unblocking.value) pending.value = row
  }

  function closeConfirm(): void {
    if (!unblocking.value) pending.value = undefined
  }

  /** False when the user stays blocked; a failed call has been toasted. */
  async function confirmUnblock(): Promise<boolean> {
    const row = pending.value
    if (!row || unblocking.value) return false
    unblocking.value = true
    try {
      await removeFromBlacklist(row.userId)
      list.removeRow(row.userId)
      return true
    } catch {
      return false
    } finally {
      unblocking.value = false
      closeConfirm()
    }
  }

  return {
    ...list,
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
    pending,
    unblocking,
    askUnblock,
    closeConfirm,
    confirmUnblock,
  }
}

import { computed, ref } from 'vue'
import { deleteConversation, fetchConversations, type Conversation } from '@/api/conversations'
import { useQuestion } from '@/composables/actions/use-question'
import { useSelection } from '@/composables/actions/use-selection'
import { useListLoader } from '@/composables/loading/use-list-loader'
import { bumpUnreadChanged, refreshUnreadCounts } from '@/composables/messages/use-unread-total'
import { currentLocale, translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { parseDateTime } from '@/utils/date-format'

const lastMs = ({ lastMessageAt }: Conversation) => parseDateTime(lastMessageAt)

interface ChatRemoval {
  ids: readonly number[]
  /** All that were selected, not the one whose own button was tapped. */
  isBatch: boolean
}

/** The latest chats of the signed-in user, which can be deleted one by one or together. */
export function useChatStorage() {
  const list = useListLoader({
    // Only the first ones are listed: there is no page after them.
    fetchPage: async (paging) => ({ ...(await fetchConversations(paging)), hasMore: false }),
    keyOf: ({ id }) => id,
    needs: 'user',
    reloadOn: [currentLocale],
  })

  const sortDesc = ref(true)
  const rows = computed(() =>
    list.rows.value.toSorted((a, b) => (sortDesc.value ? -1 : 1) * (lastMs(a) - lastMs(b))),
  )
  const selection = useSelection(() => rows.value.map(({ id }) => id))

  const {
    ask,
    subject: asked,
    dialog: removal,
  } = useQuestion(async ({ ids, isBatch }: ChatRemoval) => {
    // Each leaves the list as soon as it is gone: what fails is all that is left for the next try.
    try {
      for (const id of ids) {
        await deleteConversation(id)
        list.removeRow(id)
      }
    } finally {
      // The message centre lists them, too, and counts what was unread in them.
      bumpUnreadChanged()
      void refreshUnreadCounts()
    }
    showToast(
      translate(isBatch ? 'buyerMessageChatStorage.cleaned' : 'buyerMessageChatStorage.removedOne'),
    )
  })

  return {
    list: { ...list, rows },
    sortDesc,
    ...selection,
    askRemoveOne: (id: number) => ask({ ids: [id], isBatch: false }),
    askRemoveSelected: () => ask({ ids: selection.selected.value, isBatch: true }),
    asked,
    removal,
  }
}

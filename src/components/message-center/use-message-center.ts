import { computed, ref } from 'vue'
import { markAllNotificationsRead } from '@/api/notifications'
import { useActions } from '@/composables/actions/use-actions'
import { onNextUser } from '@/composables/forms/on-next-user'
import { markReadLocally } from '@/composables/messages/read-notifications'
import {
  refreshUnreadCounts,
  unreadByCategory,
  unreadChatCount,
  unreadTotal,
} from '@/composables/messages/use-unread-total'
import { takePendingMessageCat } from '@/composables/shell/shell-tabs'
import { translate } from '@/locale/locale'
import {
  MSG_CAT_INQUIRY,
  MSG_CAT_INTERACT,
  MSG_CAT_MEMBER,
  MSG_CAT_SYS,
  MSG_CAT_TRADE,
  type MessageCat,
} from './message-items'
import { buildMemberChips, rowsOfCat } from './message-rows'
import type { MessageCenterConfig } from './message-sources'
import { useMessageItems } from './use-message-items'

/**
 * The message centre of one side of the app: its parts with what is unread in each, and their lists.
 *
 * @example
 * const { tabs, activeCat, lists, load } = useMessageCenter(BUYER_MESSAGE_CONFIG)
 * onMounted(load)
 * // <loader-area v-slot="{ shown }" :loader="lists[activeCat]">
 */
export function useMessageCenter(config: MessageCenterConfig) {
  const activeCat = ref<MessageCat>(
    takePendingMessageCat() === MSG_CAT_MEMBER ? MSG_CAT_MEMBER : MSG_CAT_INQUIRY,
  )
  /** Of the staff's talks, whose are shown; 0 for all. */
  const memberId = ref(0)
  onNextUser(() => {
    activeCat.value = MSG_CAT_INQUIRY
    memberId.value = 0
  })

  const all = useMessageItems(config, activeCat)
  const { items, members, loading, loadingMore, moreFailed, failure, openings } = all
  const { load, refresh, loadMore, retryMore } = all

  /** As the backend counts it: also what no list has loaded yet. The staff's talks are somebody else's to read. */
  const unread = computed((): Readonly<Record<MessageCat, number>> => {
    return {
      [MSG_CAT_INQUIRY]: unreadChatCount.value,
      ...unreadByCategory.value,
      [MSG_CAT_MEMBER]: 0,
    }
  })

  const tabs = computed(() =>
    config.catsOf().map(({ key, labelKey }) => ({
      name: key,
      title: translate(labelKey),
      badge: unread.value[key],
    })),
  )

  const errorText = computed(() => translate('common.networkError'))

  /** A part, as a `loader-area` takes it. */
  function listOf(cat: MessageCat) {
    const rows = computed(() => rowsOfCat(items.value, cat, members.value, memberId.value))
    const count = () => rows.value.length
    return {
      rows,
      loading: computed(() => loading.value || openings.get(cat) === 'loading'),
      loadingMore: computed(() => loadingMore.has(cat)),
      moreFailed: computed(() => moreFailed.has(cat)),
      failure: computed(() => failure.value ?? (openings.get(cat) === 'failed' || undefined)),
      errorTitle: errorText,
      errorText,
      isComplete: ref(false),
      load,
      loadMore: () => loadMore(cat, count),
      retryMore: () => retryMore(cat, count),
    }
  }

  const { busy: marking, markAllRead } = useActions({
    async markAllRead() {
      await markAllNotificationsRead()
      markReadLocally(items.value.flatMap(({ unreadIds }) => unreadIds))
      await Promise.all([refreshUnreadCounts(), refresh()])
    },
  })

  return {
    activeCat,
    tabs,
    unreadCount: unreadTotal,
    lists: {
      [MSG_CAT_INQUIRY]: listOf(MSG_CAT_INQUIRY),
      [MSG_CAT_INTERACT]: listOf(MSG_CAT_INTERACT),
      [MSG_CAT_TRADE]: listOf(MSG_CAT_TRADE),
      [MSG_CAT_SYS]: listOf(MSG_CAT_SYS),
      [MSG_CAT_MEMBER]: listOf(MSG_CAT_MEMBER),
    },
    memberId,
    memberChips: computed(() => buildMemberChips(items.value, members.value)),
    marking,
    markAllRead,
    load,
    removeItem: all.removeItem,
  }
}

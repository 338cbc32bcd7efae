import { computed, watch } from 'vue'
import { ORDER_ROLE_BUYER, ORDER_ROLE_MERCHANT } from '@/api/order-status'
import { useChatCalls } from '@/composables/call/use-chat-calls'
import { useScrollTarget } from '@/composables/navigation/use-scroll-target'
import { clearChatNotifications, setChatPageShowing } from '@/composables/push/push-banners'
import { currentLocale, translate } from '@/locale/locale'
import { onPageLoad } from '@/platform/pages/page-hooks'
import { useInSight } from '@/platform/pages/use-in-sight'
import {
  isDealerAccount,
  isGuest,
  knownUserId,
  sessionAvatar,
  sessionNickname,
  sessionUserId,
} from '@/stores/session'
import { cleanPeerName } from '@/utils/peer-name'
import { buildChatRowViews } from './chat-row-view'
import { CHAT_ROLE_BUYER } from './chat-tools'
import { useChatComposer } from './use-chat-composer'
import { useChatHistory } from './use-chat-history'
import { useChatMenu } from './use-chat-menu'
import { useChatNews } from './use-chat-news'
import { useChatSend } from './use-chat-send'
import { useIncomingMessages } from './use-incoming-messages'
import { useMessageTap } from './use-message-tap'
import { useSignBriefs } from './use-sign-briefs'

/** The element that ends the list of messages. */
export const CHAT_BOTTOM_ANCHOR = 'chat-bottom'

export interface ChatPageQuery {
  conversationId: number
  peerName: string
  /** "1" for a shop's own account that looks on where its staff talks. */
  readOnly: string
}

/** One conversation: its messages, what is written and sent, and what a touch on a message does. */
export function useChatPage({ conversationId, peerName: writtenName, ...query }: ChatPageQuery) {
  const readOnly = query.readOnly === '1'
  const peerName = cleanPeerName(writtenName)
  const isInSight = useInSight()

  const history = useChatHistory({ conversationId, readOnly, isInSight: () => isInSight.value })
  const { source, refreshNew } = history
  const { signBriefs, refreshSignBriefs } = useSignBriefs(() => source.value)
  const { scrollTarget, scrollToId } = useScrollTarget()

  const { startCall } = useChatCalls({
    conversationId,
    readOnly,
    peerName: () => headerTitle.value,
    rows: source,
    loading: history.loading,
    refresh: refreshNew,
  })

  const sending = useChatSend({
    conversationId,
    canSend: () => !readOnly && !isGuest.value && conversationId > 0,
    history: () => source.value,
    afterSend: refreshNew,
  })
  const composer = useChatComposer(conversationId, sending, startCall)
  const menu = useChatMenu({
    readOnly,
    rowById: (id) => history.rowById(id) ?? sending.failedRowById(id),
    dropRow: (id) => (id > 0 ? history : sending).dropRow(id),
    refresh: refreshNew,
  })
  const taps = useMessageTap({
    messages: () => source.value,
    refresh: refreshNew,
    retryRow: sending.retryRow,
    startCall,
  })
  useIncomingMessages({
    conversationId,
    readOnly,
    peerName,
    rows: () => source.value,
    appendIncoming: history.appendIncoming,
    refresh: refreshNew,
    refreshSignBriefs,
  })

  async function load(): Promise<void> {
    composer.closePanel()
    menu.closeMenu()
    await Promise.all([
      // By it the cards of the history read.
      knownUserId().then(composer.resolveRole),
      history.load().then(refreshSignBriefs),
    ])
  }

  onPageLoad(load)
  watch([isGuest, sessionUserId, currentLocale], (_, [, userBefore]) => {
    // The first load waits for the profile itself.
    if (userBefore || !history.loading.value) void load()
  })

  // What comes while nobody looks is told by notifications, and read when the chat shows again.
  watch(
    isInSight,
    (inSight) => {
      setChatPageShowing(inSight)
      if (inSight) clearChatNotifications(conversationId)
      if (!inSight || history.loading.value) return
      void refreshNew()
      void refreshSignBriefs()
    },
    // Of two chats, the one that is left goes out of sight before the other one shows.
    { flush: 'sync' },
  )

  // Whoever writes wants to see it, wherever they have scrolled to.
  watch(sending.pendingRows, (rows, before) => {
    if (rows.length > before.length) void scrollToId(CHAT_BOTTOM_ANCHOR)
  })

  const headerTitle = computed(() => {
    const sender = source.value.find(({ out, senderName }) => !out && senderName)
    return (
      peerName ||
      cleanPeerName(sender?.senderName ?? '') ||
      // Who is written to from an order has said nothing yet.
      composer.peerName ||
      translate('commonMessageChat.title')
    )
  })
  // Who writes for a shop shows its picture, which only the backend knows.
  const ownAvatar = computed(
    () => source.value.findLast(({ out, avatar }) => out && avatar)?.avatar || sessionAvatar.value,
  )
  // Merchants also buy from each other.
  const orderRole = computed(() =>
    isDealerAccount.value && composer.role !== CHAT_ROLE_BUYER
      ? ORDER_ROLE_MERCHANT
      : ORDER_ROLE_BUYER,
  )
  const messages = computed(() =>
    buildChatRowViews([...source.value, ...sending.pendingRows.value], {
      self: {
        name: sessionNickname.value || translate('commonMessageChat.avatarSelf'),
        avatar: ownAvatar.value,
      },
      peer: { name: peerName },
      orderRole: orderRole.value,
      signBriefs: signBriefs.value,
      sendStates: sending.sendStates.value,
      readOnly,
    }),
  )
  const news = useChatNews(
    () => messages.value,
    () => history.loading.value,
  )

  return {
    ...history,
    ...menu,
    ...taps,
    composer,
    readOnly,
    headerTitle,
    messages,
    news,
    scrollTarget,
    load,
  }
}

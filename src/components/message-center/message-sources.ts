import { fetchConversations, fetchDealerConversations } from '@/api/conversations'
import { quietly } from '@/api/error-toast'
import type { UnreadByCategory } from '@/api/notifications'
import { fetchSubAccounts } from '@/api/sub-accounts'
import { commentCache, notificationCache } from '@/composables/messages/message-cache'
import type { MessageKey } from '@/locale/locale'
import { isMainAccount, knownUserId, sessionUserId } from '@/stores/session'
import {
  commentToItem,
  conversationToItem,
  MSG_CAT_INQUIRY,
  MSG_CAT_INTERACT,
  MSG_CAT_MEMBER,
  MSG_CAT_SYS,
  MSG_CAT_TRADE,
  notificationsToItems,
  type MessageCat,
} from './message-items'
import { messageSource, type MessageSource } from './message-pager'

export interface MessageCategory {
  readonly key: MessageCat
  readonly labelKey: MessageKey
}

const MESSAGE_CATEGORIES: readonly MessageCategory[] = [
  { key: MSG_CAT_INQUIRY, labelKey: 'common.msgCatInquiry' },
  { key: MSG_CAT_INTERACT, labelKey: 'common.msgCatInteract' },
  { key: MSG_CAT_TRADE, labelKey: 'common.msgCatTrade' },
  { key: MSG_CAT_SYS, labelKey: 'common.msgCatSys' },
]
const MEMBER_CATEGORY: MessageCategory = {
  key: MSG_CAT_MEMBER,
  labelKey: 'merchantMessage.tabSubAccount',
}

/** Somebody of a merchant's staff. */
export interface SubAccountMember {
  userId: number
  name: string
  avatarUrl: string
  disabled: boolean
}

/** What the message centre of one side of the app is made of. */
export interface MessageCenterConfig {
  /** Resolves once it is known who is signed in, as far as the rest depends on it. */
  ensureIdentity: () => Promise<unknown>
  catsOf: () => readonly MessageCategory[]
  sourcesOf: () => readonly MessageSource[]
  loadMembers: () => Promise<SubAccountMember[]>
}

const conversations = messageSource(
  {
    fetchPage: fetchConversations,
    toRows: (list) => list.map((conversation) => conversationToItem(conversation)),
  },
  MSG_CAT_INQUIRY,
)

const memberConversations = messageSource(
  {
    fetchPage: fetchDealerConversations,
    // The main account's own ones stand among its inquiries.
    toRows: (list) =>
      list
        .filter(({ dealerUserId }) => dealerUserId !== sessionUserId.value)
        .map((conversation) => conversationToItem(conversation, MSG_CAT_MEMBER)),
  },
  MSG_CAT_MEMBER,
  // Many pages may hold none of them, which is not to be read with each message that comes.
  { isLazy: true },
)

const comments = messageSource(
  { fetchPage: commentCache.load, toRows: (list) => list.map(commentToItem) },
  MSG_CAT_INTERACT,
)

const notificationSource = (cat: keyof UnreadByCategory) =>
  messageSource(
    {
      fetchPage: (paging) => notificationCache.load({ ...paging, cat }),
      toRows: notificationsToItems,
      pageSize: 50,
    },
    cat,
    { isLazy: true },
  )

const SHARED_SOURCES = [
  comments,
  notificationSource(MSG_CAT_TRADE),
  notificationSource(MSG_CAT_INTERACT),
  notificationSource(MSG_CAT_SYS),
]

export const BUYER_MESSAGE_CONFIG: MessageCenterConfig = {
  ensureIdentity: async () => {},
  catsOf: () => MESSAGE_CATEGORIES,
  sourcesOf: () => [conversations, ...SHARED_SOURCES],
  loadMembers: async () => [],
}

async function loadSubAccountMembers(): Promise<SubAccountMember[]> {
  const { list } = await quietly(fetchSubAccounts)
  return list.map(({ userId, nickname, phone, avatar, status }) => ({
    userId,
    name: nickname || phone,
    avatarUrl: avatar,
    disabled: status === 0,
  }))
}

/** The main account also reads what its staff talk about. */
export const MERCHANT_MESSAGE_CONFIG: MessageCenterConfig = {
  ensureIdentity: knownUserId,
  catsOf: () =>
    isMainAccount.value ? [...MESSAGE_CATEGORIES, MEMBER_CATEGORY] : MESSAGE_CATEGORIES,
  sourcesOf: () =>
    isMainAccount.value
      ? [conversations, memberConversations, ...SHARED_SOURCES]
      : [conversations, ...SHARED_SOURCES],
  loadMembers: async () => (isMainAccount.value ? loadSubAccountMembers() : []),
}

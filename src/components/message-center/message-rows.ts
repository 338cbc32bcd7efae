import {
  isOrderNotification,
  notificationKindLabelKey,
} from '@/composables/messages/notification-kind'
import { isReadLocally } from '@/composables/messages/read-notifications'
import { messageTimeText } from '@/composables/texts/message-time-text'
import { translate } from '@/locale/locale'
import { cleanPeerName } from '@/utils/peer-name'
import { isolated } from '@/utils/text'
import {
  messageItemKey,
  MSG_CAT_MEMBER,
  MSG_ROW_KIND_COMMENT,
  MSG_ROW_KIND_CONV,
  type MessageCat,
  type MessageItem,
} from './message-items'
import type { SubAccountMember } from './message-sources'

/** An entry as it is drawn. Texts that are empty are left out. */
export interface MessageRowView extends Pick<
  MessageItem,
  'kind' | 'id' | 'avatarUrl' | 'unreadIds' | 'unreadCount' | 'readOnly'
> {
  /** Stays while newer notifications join the row. */
  key: string
  /** In place of a picture; conversations have none. */
  icon: '' | 'reply' | 'ordered-list' | 'notification'
  tone: 'active' | 'todo' | 'closed'
  who: string
  timeText: string
  preview: string
  /** Who of the staff leads the conversation. */
  pillText: string
  tagText: string
}

/** How much of an entry is unread, less what was read since it was loaded. */
export const rowUnreadCount = ({ unreadIds, unreadCount }: MessageItem): number =>
  unreadIds.length > 0 ? unreadIds.filter((id) => !isReadLocally(id)).length : unreadCount

/** "Replies · 3 replies" */
function interactWho(count: number): string {
  const title = translate('common.msgCatInteract')
  return count > 0 ? `${title} · ${translate('common.replyCount', [count])}` : title
}

function headOf(item: MessageItem): Pick<MessageRowView, 'icon' | 'tone' | 'who'> {
  const { kind, type, groupKey, name, replyCount } = item
  if (kind === MSG_ROW_KIND_CONV)
    return { icon: '', tone: 'active', who: cleanPeerName(name) || translate('app.brandName') }
  if (kind === MSG_ROW_KIND_COMMENT || groupKey)
    return { icon: 'reply', tone: 'active', who: interactWho(replyCount) }
  const who = translate(notificationKindLabelKey(type))
  if (isOrderNotification(type)) return { icon: 'ordered-list', tone: 'todo', who }
  return { icon: 'notification', tone: item.cat === 'interact' ? 'todo' : 'closed', who }
}

/** Call it where the row is drawn, so that its texts follow the language. */
export function itemToRowView(item: MessageItem): MessageRowView {
  const { kind, id, avatarUrl, unreadIds, readOnly, replyName, preview } = item
  return {
    kind,
    id,
    avatarUrl,
    unreadIds,
    readOnly,
    key: messageItemKey(item),
    ...headOf(item),
    timeText: messageTimeText(item.timeRaw),
    preview:
      replyName && preview
        ? translate('common.replyPreview', [replyName, preview].map(isolated))
        : preview,
    unreadCount: rowUnreadCount(item),
    pillText: '',
    tagText: item.isBlocked ? translate('common.blocked') : '',
  }
}

/** What a member is called, also one that is no longer there. */
const memberLabel = (members: readonly SubAccountMember[], userId: number): string =>
  members.find((member) => member.userId === userId)?.name ??
  translate('merchantMessage.memberFallback', [userId])

/** One part of the message centre, newest first; of the staff's talks those of one member, or with 0 all. */
export function rowsOfCat(
  items: readonly MessageItem[],
  cat: MessageCat,
  members: readonly SubAccountMember[] = [],
  memberId = 0,
): MessageRowView[] {
  const isMember = cat === MSG_CAT_MEMBER
  return items
    .filter(
      (item) => item.cat === cat && (!isMember || !memberId || item.dealerUserId === memberId),
    )
    .toSorted((a, b) => b.ts - a.ts)
    .map((item) => ({
      ...itemToRowView(item),
      pillText: isMember ? memberLabel(members, item.dealerUserId) : '',
    }))
}

/** A choice of whose talks are shown. */
export interface MemberChip {
  /** 0 for all. */
  userId: number
  label: string
  avatarUrl: string
  badge: string
}

/** Everybody of the staff who leads a conversation, after the choice of all. */
export function buildMemberChips(
  items: readonly MessageItem[],
  members: readonly SubAccountMember[],
): MemberChip[] {
  const ids = items.filter(({ cat }) => cat === MSG_CAT_MEMBER).map((item) => item.dealerUserId)
  const all = {
    userId: 0,
    label: translate('merchantMessage.memberFilterAll'),
    avatarUrl: '',
    badge: '',
  }
  const chips = [...new Set(ids)].map((userId) => {
    const member = members.find((other) => other.userId === userId)
    return {
      userId,
      label: memberLabel(members, userId),
      avatarUrl: member?.avatarUrl ?? '',
      badge: member?.disabled ? translate('merchantSubAccounts.statusDisabled') : '',
    }
  })
  return [all, ...chips]
}

import type { Conversation } from '@/api/conversations'
import { translate } from '@/locale/locale'
import { currentTimeZone } from '@/stores/time-zone'
import { daysSince, formatMonthDayTime, formatTimeOfDay, parseDateTime } from '@/utils/date-format'
import { cleanPeerName } from '@/utils/peer-name'

/** One line of what buyers have asked. */
export interface InquiryPreview {
  id: number
  /** Object key or address. */
  avatar: string
  who: string
  text: string
  timeText: string
}

/** "Today 09:05", "Yesterday 18:40", then "03-07 18:40". */
export function inquiryTimeText(dateTime: string): string {
  const instant = parseDateTime(dateTime)
  if (instant <= 0) return ''
  const zone = currentTimeZone.value
  const days = daysSince(dateTime, zone)
  if (days !== 0 && days !== 1) return formatMonthDayTime(instant, zone)
  const day = translate(days === 0 ? 'common.time.today' : 'common.time.yesterday')
  return `${day} ${formatTimeOfDay(instant, zone)}`
}

export const toInquiryPreview = (conversation: Conversation): InquiryPreview => ({
  id: conversation.id,
  avatar: conversation.otherUserAvatar,
  who: cleanPeerName(conversation.otherUserName),
  text: conversation.lastMessage,
  timeText: inquiryTimeText(conversation.lastMessageAt),
})

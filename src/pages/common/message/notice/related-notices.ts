import type { Notification } from '@/api/notifications'
import { notificationBizKind } from '@/composables/messages/notification-kind'
import { parseDateTime } from '@/utils/date-format'

/** What else the user was told about the same order, post or car: the notice among the others, the oldest first. */
export function relatedNoticesOf(
  { type, refId }: Notification,
  known: readonly Notification[],
): Notification[] {
  const kind = notificationBizKind(type)
  if (refId <= 0 || kind === 'none') return []
  return known
    .filter((other) => other.refId === refId && notificationBizKind(other.type) === kind)
    .toSorted((a, b) => parseDateTime(a.createdAt) - parseDateTime(b.createdAt))
}

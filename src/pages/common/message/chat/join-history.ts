import type { ChatMessage } from '@/composables/chat/chat-message'
import { parseDateTime } from '@/utils/date-format'

/** Puts a message that the backend has no copy of yet in its place by time; one without a time goes last. */
export function insertRowByTime(
  rows: readonly ChatMessage[],
  row: ChatMessage,
): readonly ChatMessage[] {
  const time = parseDateTime(row.createdAt)
  const later = rows.findIndex(({ createdAt }) => time > 0 && parseDateTime(createdAt) > time)
  return later < 0 ? [...rows, row] : rows.toSpliced(later, 0, row)
}

/**
 * The rows shown together with those of the history, oldest first, each message once. What was fetched takes the place
 * of what was shown: it knows of recalls and hints, and is the backend's copy of what came through the messaging
 * service.
 */
export function joinHistory(
  shown: readonly ChatMessage[],
  fetched: readonly ChatMessage[],
): readonly ChatMessage[] {
  const keys = new Set(fetched.map(({ imMsgKey }) => imMsgKey).filter(Boolean))
  const byId = new Map([...shown, ...fetched].map((row) => [row.id, row]))
  const stored = [...byId.values()].filter(({ id }) => id > 0).toSorted((a, b) => a.id - b.id)
  const withoutCopy = shown.filter(({ id, imMsgKey }) => id < 0 && !keys.has(imMsgKey))
  return withoutCopy.reduce(insertRowByTime, stored)
}

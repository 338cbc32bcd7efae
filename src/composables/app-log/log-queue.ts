import { readText, writeText } from '@/platform/storage'
import { readJsonRecord } from '@/utils/json-record'
import type { QueuedLogEvent } from './log-events'

const STORAGE_KEY_QUEUE = 'velmor.appLogQueue'
const STORAGE_KEY_ENABLED = 'velmor.appLogEnabled'
const STORAGE_KEY_DROPPED = 'velmor.appLogDropped'

const MAX_QUEUED_EVENTS = 200
const MAX_QUEUE_CHARS = 512_000
const MAX_BATCH_EVENTS = 20
const MAX_BATCH_CHARS = 153_600

// The stored text is the only copy, one event a line: nothing is lost when the app is killed or while a batch is sent.
// Adding an event leaves the other lines unread, so that recording stays cheap while the app starts.

const readLines = () => readText(STORAGE_KEY_QUEUE).split('\n').filter(Boolean)
const writeLines = (lines: readonly string[]) => writeText(STORAGE_KEY_QUEUE, lines.join('\n'))
const totalLength = (texts: readonly string[]) => texts.reduce((sum, text) => sum + text.length, 0)

const parseLine = (line: string) => readJsonRecord(line) as QueuedLogEvent | undefined

/** What waits to be sent, oldest first; unreadable lines are skipped. */
export function readAppLogQueue(): QueuedLogEvent[] {
  return readLines().flatMap((line) => parseLine(line) ?? [])
}

export function writeAppLogQueue(events: readonly QueuedLogEvent[]): void {
  writeLines(events.map((event) => JSON.stringify(event)))
}

/** Adds an event, in place of the oldest when the queue is full; crashes stay longest. Gives the number of events. */
export function appendToAppLogQueue(event: QueuedLogEvent): number {
  const lines = [...readLines(), JSON.stringify(event)]
  while (lines.length > MAX_QUEUED_EVENTS || totalLength(lines) > MAX_QUEUE_CHARS) {
    const oldest = lines.findIndex((line) => parseLine(line)?.logType !== 'crash')
    lines.splice(Math.max(0, oldest), 1)
  }
  writeLines(lines)
  return lines.length
}

/** The oldest events that one batch takes; the first always goes, however large it is. */
export function takeAppLogBatch(): QueuedLogEvent[] {
  const batch: QueuedLogEvent[] = []
  let size = 0
  for (const event of readAppLogQueue()) {
    size += JSON.stringify(event).length
    if (batch.length === MAX_BATCH_EVENTS || (batch.length > 0 && size > MAX_BATCH_CHARS)) break
    batch.push(event)
  }
  return batch
}

export function removeFromAppLogQueue(eventIds: readonly string[]): void {
  if (eventIds.length === 0) return
  writeAppLogQueue(readAppLogQueue().filter(({ eventId }) => !eventIds.includes(eventId)))
}

/** How many events were given up since the last start reported them. */
export function readDroppedLogCount(): number {
  return parseInt(readText(STORAGE_KEY_DROPPED)) || 0
}

export function addDroppedLogCount(count: number): void {
  if (count > 0) writeText(STORAGE_KEY_DROPPED, String(readDroppedLogCount() + count))
}

export function clearDroppedLogCount(): void {
  writeText(STORAGE_KEY_DROPPED, '0')
}

/** Whether the user has agreed to the log; read afresh each time, so that a change counts at once. */
export function isAppLogEnabled(): boolean {
  return !['', 'false'].includes(readText(STORAGE_KEY_ENABLED))
}

/** Keeps the choice. Without consent nothing stays to be sent. */
export function storeAppLogEnabled(on: boolean): void {
  writeText(STORAGE_KEY_ENABLED, String(on))
  if (!on) writeAppLogQueue([])
}

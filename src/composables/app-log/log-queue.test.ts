/*
 * Runs the queue against the stored text itself, which is its only state. Events are added through
 * `appendToAppLogQueue`, then read, batched or removed, and some tests write the text directly to
 * clear or damage it. The events carry just the fields that the queue looks at, plus a message to
 * give them size.
 */
import { beforeEach, expect, test } from 'vitest'
import { readText, writeText } from '@/platform/storage'
import type { QueuedLogEvent } from './log-events'
import {
  appendToAppLogQueue,
  readAppLogQueue,
  removeFromAppLogQueue,
  storeAppLogEnabled,
  takeAppLogBatch,
} from './log-queue'

const event = (eventId: string, logType = 'error', message = '') =>
  ({ eventId, logType, message }) as QueuedLogEvent
/**
 * Ids count from 0 in each call, so adding the same type twice repeats them; without a type they
 * read "undefined0" and so on, while the event itself is an "error".
 */
const add = (count: number, logType?: string, message?: string) => {
  for (let id = 0; id < count; id++) appendToAppLogQueue(event(`${logType}${id}`, logType, message))
}
const ids = (events: QueuedLogEvent[]) => events.map(({ eventId }) => eventId)

beforeEach(() => void writeText('velmor.appLogQueue', ''))

test('a full queue gives up its oldest event, and crashes last', () => {
  add(1, 'crash')
  add(200, 'network')
  const queue = ids(readAppLogQueue())
  expect(queue).toHaveLength(200)
  expect(queue.slice(0, 2)).toEqual(['crash0', 'network1'])

  add(201, 'crash')
  // The first 199 crashes push out the remaining network events. The last two find only crashes,
  // so the earlier crash0 goes and then the new one.
  expect(ids(readAppLogQueue()).slice(0, 2)).toEqual(['crash1', 'crash2'])
})

test('large events push each other out by their size', () => {
  add(6, 'error', 'x'.repeat(100_000))
  // Five events come to just over 500,000 characters; a sixth would pass the 512,000 that the
  // queue holds.
  expect(readAppLogQueue()).toHaveLength(5)
})

test('a batch takes 20 events or as many as fit, and the first however large', () => {
  add(21)
  expect(takeAppLogBatch()).toHaveLength(20)
  writeText('velmor.appLogQueue', '')
  add(1, 'error', 'x'.repeat(200_000))
  add(3, 'crash', 'x'.repeat(70_000))
  expect(ids(takeAppLogBatch())).toEqual(['error0'])
  removeFromAppLogQueue(['error0'])
  // Two events of 70,000 characters fit into 153,600, a third does not.
  expect(ids(takeAppLogBatch())).toEqual(['crash0', 'crash1'])
})

test('a broken line is skipped and goes with the next sending', () => {
  add(1)
  writeText('velmor.appLogQueue', `{"eventId":\n${readText('velmor.appLogQueue')}\nnull`)
  // Appending keeps the damaged lines as they are; only the removal below rewrites the queue from
  // what can be read.
  add(1, 'crash')
  expect(ids(readAppLogQueue())).toEqual(['undefined0', 'crash0'])
  removeFromAppLogQueue(['undefined0'])
  expect(readText('velmor.appLogQueue').split('\n')).toHaveLength(1)
})

test('nothing stays once the log is switched off', () => {
  add(3)
  storeAppLogEnabled(false)
  expect(readText('velmor.appLogQueue')).toBe('')
})

/*
 * Checks how fetched rows of a history merge with the rows already shown, by the order of the
 * resulting ids and by the fields that survive. Positive ids equal the second of sending, so the
 * expected order can be read off the numbers; negative ids mark messages that came through the
 * messaging service.
 */
import { expect, test } from 'vitest'
import type { ChatMessage } from '@/composables/chat/chat-message'
import { joinHistory } from './join-history'
import { message } from './testing'

const time = (second: number) => `2026-05-01 10:00:${String(second).padStart(2, '0')}`
/** A row of the history: its id is the second in which it was sent. */
const row = (id: number, fields: Partial<ChatMessage> = {}) =>
  message({ id, createdAt: time(id), ...fields })
/** One that came through the messaging service, in that second. */
const incoming = (id: number, second: number, imMsgKey: string) =>
  message({ id, createdAt: second ? time(second) : '', imMsgKey })

// In the copy case, -9 and the fetched row 2 share the key 'k', so only 2 stays. A page without
// that key keeps -9, which lands at second 2, between 1 and 3.
test.each<[string, ChatMessage[], ChatMessage[], number[]]>([
  ['the first page', [], [row(1), row(2)], [1, 2]],
  ['older rows, with one that is there', [row(3), row(4)], [row(2), row(3)], [2, 3, 4]],
  ['newer rows that arrive before older ones', [row(5)], [row(3), row(4), row(6)], [3, 4, 5, 6]],
  [
    'the copy of an incoming row',
    [row(1), incoming(-9, 2, 'k')],
    [row(2, { imMsgKey: 'k' })],
    [1, 2],
  ],
  [
    'a page that does not know an incoming row yet',
    [row(1), incoming(-9, 2, 'k')],
    [row(1), row(3)],
    [1, -9, 3],
  ],
  [
    'incoming rows of one second',
    [row(1), incoming(-8, 2, 'a'), incoming(-9, 2, 'b')],
    [row(2)],
    [1, 2, -8, -9],
  ],
  ['an incoming row without a time', [incoming(-9, 0, 'k'), row(1)], [row(2)], [1, 2, -9]],
  ['rows without a key', [incoming(-9, 1, 'k')], [row(2), row(3)], [-9, 2, 3]],
])('joins %s', (_name, shown, fetched, ids) => {
  expect(joinHistory(shown, fetched).map(({ id }) => id)).toEqual(ids)
})

// Both lists hold id 1, and the fetched row must win.
test('what was fetched knows of recalls and hints', () => {
  const [joined] = joinHistory([row(1)], [row(1, { isRecalled: true, aiHint: '{}' })])
  expect(joined).toMatchObject({ isRecalled: true, aiHint: '{}' })
})

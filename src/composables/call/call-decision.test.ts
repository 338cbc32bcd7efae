/*
 * Checks the decision on a call signal, a pure function, row by row: the signal, its room, the
 * state of the call, whether this side is the caller, and what is to be done. The standing call
 * has the room OWN, so OTHER is a foreign one.
 */
import { expect, test } from 'vitest'
import { decideCall } from './call-decision'

const OWN = 7
const OTHER = 8

test.each([
  ['', OWN, 'active', true, 'none'],
  ['invite', OTHER, 'idle', false, 'ring'],
  // The call that has just ended does not ring again.
  ['invite', OWN, 'idle', false, 'none'],
  ['invite', OTHER, 'active', false, 'none'],
  ['invite', OTHER, 'calling', true, 'none'],
  ['accept', OWN, 'calling', true, 'activate'],
  ['accept', OTHER, 'calling', true, 'none'],
  ['accept', OWN, 'ringing', false, 'none'],
  ['accept', OWN, 'active', true, 'none'],
  ['reject', OWN, 'calling', true, 'end-and-hangup'],
  ['reject', OWN, 'active', true, 'end-and-hangup'],
  ['reject', OWN, 'ringing', false, 'end'],
  ['hangup', OWN, 'ringing', false, 'end'],
  ['hangup', OTHER, 'active', false, 'none'],
  ['hangup', 0, 'active', false, 'none'],
  ['wave', OWN, 'active', false, 'none'],
] as const)(
  '"%s" for room %i while %s, caller: %s, means "%s"',
  (action, room, state, isCaller, act) => {
    const standing = { state, roomId: OWN, isCaller }
    expect(decideCall({ action, kind: 'audio', roomId: room }, standing)).toBe(act)
  },
)

test('a signal without a room is about no call, also before the first one', () => {
  // Both rooms are 0 and thus equal; without the demand for a room above 0 this would come out as
  // "end-and-hangup".
  const standing = { state: 'idle', roomId: 0, isCaller: true } as const
  expect(decideCall({ action: 'reject', kind: '', roomId: 0 }, standing)).toBe('none')
})

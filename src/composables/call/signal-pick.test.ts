import { expect, test } from 'vitest'
import { buildCallSignal, parseCallSignal, type CallAction } from './call-signal'
import {
  firstAnswerKey,
  isCallOver,
  openInvitation,
  pickCallSignal,
  withoutAnswered,
} from './signal-pick'

const signal = (action: string, roomId = 7) =>
  parseCallSignal(buildCallSignal(action as CallAction, 'audio', roomId, 0))

/** "5<accept" is what the other side has said in message 5, "5>accept" what this side has. */
function rowsOf(text: string) {
  return text.split(' ').map((written) => {
    const [, id, way, action] = /^(\d+)([<>])(\w+)$/.exec(written)!
    const msgType = action === 'text' ? 'text' : 'call'
    return { id: Number(id), msgType, out: way === '>', signal: signal(action!) }
  })
}

test.each([
  ['1<invite 2<hangup', 0, true, 'invite', 1],
  ['1<invite 2<hangup', 1, true, 'hangup', 2],
  // What is there when a chat opens is past.
  ['1<invite 2<hangup', 0, false, '', 2],
  ['3>invite 4<text 5<accept', 0, true, 'accept', 5],
  ['3>invite 4>hangup', 0, true, '', 4],
  ['3<wave 4<reject', 0, true, 'reject', 4],
  // Newest first, only the newest can count.
  ['9>hangup 8<accept', 0, true, '', 9],
] as const)(
  'of %j above %i, primed: %s, the next is "%s", up to %i',
  (text, above, primed, action, watermark) => {
    expect(pickCallSignal(rowsOf(text), above, primed)).toMatchObject({ action, watermark })
  },
)

test('an invitation that was answered or taken back meanwhile rings no more', () => {
  const next = (text: string) => pickCallSignal(withoutAnswered(rowsOf(text)), 0, true).action
  expect([next('1<invite'), next('1<invite 2<hangup'), next('1<invite 2>accept')]).toEqual([
    'invite',
    'hangup',
    '',
  ])
})

test('the history tells whether a call still waits, and which window has answered it', () => {
  const stored = (text: string) =>
    rowsOf(text).map((row) => ({ ...row, createdAt: '', imMsgKey: `key ${row.id}` }))
  const waiting = stored('4<invite')
  const answered = stored('7>hangup 6>accept 5>accept 4<invite')
  expect(openInvitation(waiting, 7)).toMatchObject({ id: 4 })
  expect(openInvitation(waiting, 8)).toBeUndefined()
  expect(openInvitation(stored('4>invite'), 7)).toBeUndefined()
  expect(openInvitation(answered, 7)).toBeUndefined()
  expect([isCallOver(waiting, 7), isCallOver(answered, 7)]).toEqual([false, true])
  expect([firstAnswerKey(waiting, 7), firstAnswerKey(answered, 7)]).toEqual([undefined, 'key 5'])
})

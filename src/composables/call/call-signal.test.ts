/*
 * Checks how call signals are read from and written to message content, and which English texts
 * are made of them.
 */
import { beforeAll, expect, test } from 'vitest'
import { setLocale } from '@/locale/locale'
import {
  buildCallSignal,
  callStateTextOf,
  callSummaryText,
  formatCallDuration,
  parseCallSignal,
} from './call-signal'

beforeAll(() => setLocale('en'))

const BARE = { bizType: 'call', callType: 'audio', roomId: 0, duration: 0, fromUserId: 0 }

// Reading needs the exact bizType, case included, and a non-empty action, but keeps an unknown one
// such as "wave". A field of the wrong type counts as missing: room "5" is text and becomes 0, and
// without a callType the call is audio.
test.each([
  ['', undefined],
  ['no JSON', undefined],
  ['null', undefined],
  ['{}', undefined],
  ['{"bizType":"Call","action":"accept"}', undefined],
  ['{"bizType":"call","action":""}', undefined],
  ['{"bizType":"call","action":"accept"}', { ...BARE, action: 'accept' }],
  ['{"bizType":"call","action":"wave","roomId":"5"}', { ...BARE, action: 'wave' }],
  [
    '{"bizType":"call","action":"hangup","callType":"video","roomId":5,"duration":75,"fromUserId":3}',
    { ...BARE, action: 'hangup', callType: 'video', roomId: 5, duration: 75, fromUserId: 3 },
  ],
])('%j holds the signal %j', (text, signal) => {
  expect(parseCallSignal(text)).toEqual(signal)
})

test('a signal is written with its five keys', () => {
  // Compared as text, so the order of the keys counts as well.
  expect(buildCallSignal('hangup', 'video', 12, 0)).toBe(
    '{"bizType":"call","action":"hangup","callType":"video","roomId":12,"duration":0}',
  )
})

// 3599 is 59 minutes and 59 seconds; at 3600 the minutes wrap to 00 and the hour appears in front.
test.each([
  [-1, ''],
  [0, ''],
  [5, '00:05'],
  [3599, '59:59'],
  [3600, '1:00:00'],
])('%i seconds are shown as %j', (seconds, shown) => {
  expect(formatCallDuration(seconds)).toBe(shown)
})

test('a call that is over tells its kind and how long it was', () => {
  const summary = (callType: string, duration: number) =>
    callSummaryText({ ...BARE, bizType: 'call', action: 'hangup', callType, duration })
  // A duration of 0 formats to "", which gives way to the "Not connected" text.
  expect([summary('audio', 75), summary('video', 0)]).toEqual([
    'Voice call 01:15',
    'Video call Not connected',
  ])
})

test('the call screen names its state', () => {
  expect([
    callStateTextOf('ringing', 'video'),
    callStateTextOf('ringing', 'audio'),
    callStateTextOf('idle', 'audio'),
  ]).toEqual(['Inviting you to a video call', 'Inviting you to a voice call', ''])
})

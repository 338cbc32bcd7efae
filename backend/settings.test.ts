/*
 * Checks how the servers for calls are read from the environment: missing or empty text gives an
 * empty list, a valid list comes back entry by entry, and wrong input throws.
 */
import { expect, test } from 'vitest'
import { readSettings } from './settings'

const STUN = '{"urls":"stun:stun.example.com"}'
/**
 * Needs its username and credential: the last wrong case below has a turn address without them and
 * is refused.
 */
const TURN = '{"urls":["turn:turn.example.com"],"username":"velmor","credential":"secret"}'

test('servers for calls are taken as a list, and what would silence every call stops the start', () => {
  const read = (text?: string) => readSettings({ VELMOR_ICE_SERVERS: text }).iceServers
  expect(read()).toEqual([])
  expect(read('')).toEqual([])
  expect(read(`[${STUN},${TURN}]`)).toEqual([JSON.parse(STUN), JSON.parse(TURN)])
  for (const wrong of [
    STUN,
    `${STUN},${TURN}`,
    'stun:stun.example.com',
    '[{"urls":"stun.example.com"}]',
    '[{"urls":"turn:turn.example.com"}]',
  ])
    expect(() => read(wrong)).toThrow(/^VELMOR_ICE_SERVERS must be a list/)
})

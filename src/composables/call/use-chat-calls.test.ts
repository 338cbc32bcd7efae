import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref, shallowRef } from 'vue'
import { ChatMessageRecord } from '@/api/conversations'
import { fillHoles } from '@/utils/record'
import { buildChatMessage } from '../chat/chat-message'
import { dispatchCallSignal } from './call-engine'
import { buildCallSignal } from './call-signal'
import { useChatCalls } from './use-chat-calls'

vi.mock('./call-engine', () => ({ dispatchCallSignal: vi.fn(), startChatCall: vi.fn() }))

const text = (id: number) =>
  buildChatMessage(fillHoles({ id, senderUserId: 2, msgType: 'text' }, ChatMessageRecord), 1)
const invitation = (id: number, roomId: number, ageMs = 0) => {
  const content = buildCallSignal('invite', 'audio', roomId, 0)
  const createdAt = new Date(Date.now() - ageMs).toISOString()
  const record = { id, senderUserId: 2, msgType: 'call', content, createdAt } as const
  return buildChatMessage(fillHoles(record, ChatMessageRecord), 1)
}

const rungRooms = () =>
  vi.mocked(dispatchCallSignal).mock.calls.flatMap(([{ action, roomId }]) => (action ? roomId : []))

beforeEach(() => void vi.clearAllMocks())

test('an open chat rings for a call that comes, not for one that nobody has ever answered', async () => {
  const rows = shallowRef([text(8), text(9)])
  const loading = ref(true)
  const chat = { conversationId: 5, readOnly: false, peerName: () => '', refresh: async () => {} }
  effectScope().run(() => useChatCalls({ ...chat, rows, loading }))
  loading.value = false
  await nextTick()
  // The reader scrolls up.
  rows.value = [invitation(3, 30), ...rows.value]
  await nextTick()
  expect(rungRooms()).toEqual([])
  // The line was away for so long.
  rows.value = [...rows.value, invitation(10, 35, 45_000)]
  await nextTick()
  expect(rungRooms()).toEqual([])
  rows.value = [...rows.value, invitation(11, 40)]
  await nextTick()
  expect(rungRooms()).toEqual([40])
})

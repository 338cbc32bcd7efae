/*
 * Checks the cache of conversations by counting the requests behind it: what is shared, kept,
 * renewed, and dropped after a miss, a failure or a change of user. The list request is replaced
 * by a paged fake, and the user is a ref that a test can switch. The cache outlives a single test,
 * so the ids used are forgotten before each one.
 */
import type { Ref } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { Conversation, fetchAllConversations } from '@/api/conversations'
import { sessionUserId } from '@/stores/session'
import { fillHoles } from '@/utils/record'
import {
  findConversation,
  forgetConversation,
  loadPeerInfo,
  peerImAccount,
  readPeerInfo,
} from './conversation-lookup'

// The rest of the module stays real, because Conversation is needed to fill up the records.
vi.mock('@/api/conversations', async (original) => ({
  ...(await original<object>()),
  fetchAllConversations: vi.fn(),
}))
vi.mock('@/stores/session', async () => ({ sessionUserId: (await import('vue')).ref(1) }))

const signIn = (userId: number) => void ((sessionUserId as Ref<number>).value = userId)
const talk = (id: number, buyerUserId = 1, dealerUserId = 2) =>
  fillHoles({ id, buyerUserId, dealerUserId }, Conversation)

/** Lets the user have so many conversations, the first one with the highest id. */
function haveConversations(total: number) {
  // Ids run downwards: of 120 conversations, id 5 stands at index 115, so it is reached only after
  // the first page.
  const all = Array.from({ length: total }, (_, index) => talk(total - index))
  vi.mocked(fetchAllConversations).mockImplementation(async (query) => {
    const { page = 1, pageSize = 20 } = query!
    return { total, page, list: all.slice((page - 1) * pageSize, page * pageSize) }
  })
}

beforeEach(() => {
  vi.clearAllMocks()
  signIn(1)
  for (const id of [1, 5, 150]) forgetConversation(id)
})

test('who asks at the same time shares a look-up, and what was found is kept until it is forgotten', async () => {
  haveConversations(120)
  expect(await Promise.all([findConversation(5), peerImAccount(5, 1)])).toMatchObject([
    { id: 5 },
    '2',
  ])
  await findConversation(5)
  // One look-up takes two requests here, as the 4 after forgetting confirms; two askers and a
  // later third have cost just that one.
  expect(fetchAllConversations).toHaveBeenCalledTimes(2)
  forgetConversation(5)
  await findConversation(5)
  expect(fetchAllConversations).toHaveBeenCalledTimes(4)
})

test('what is read anew counts from then on, and what is known serves until it is there', async () => {
  haveConversations(10)
  await findConversation(5)
  const other = { total: 1, page: 1, list: [talk(5, 1, 3)] }
  vi.mocked(fetchAllConversations).mockResolvedValueOnce(other)
  // Not awaited yet, so the old answer, peer 2, still serves others while the new one is under
  // way.
  const renewed = readPeerInfo(5, 1, true)
  expect(await peerImAccount(5, 1)).toBe('2')
  expect(await renewed).toMatchObject({ peerUserId: 3 })
  expect(await peerImAccount(5, 1)).toBe('3')

  // A failed renewal rejects for its caller but leaves the last good answer, peer 3, in place.
  vi.mocked(fetchAllConversations).mockRejectedValueOnce(new Error('offline'))
  await expect(readPeerInfo(5, 1, true)).rejects.toThrow()
  expect(await peerImAccount(5, 1)).toBe('3')
})

test('the next user gets nothing of what was looked up before', async () => {
  haveConversations(10)
  expect(await peerImAccount(5, 1)).toBe('2')
  // The entry was looked up by user 1, so user 2 causes a second request. As the dealer, they get
  // the buyer as their peer.
  signIn(2)
  expect(await peerImAccount(5, 2)).toBe('1')
  expect(fetchAllConversations).toHaveBeenCalledTimes(2)
})

test('the oldest of many is found, and what is not there, or did not come, is looked up again', async () => {
  haveConversations(800)
  expect(await peerImAccount(1, 1)).toBe('2')
  forgetConversation(1)
  expect(await loadPeerInfo(801, 1)).toBeUndefined()
  // The failure reaches peerImAccount as "" and its entry is dropped, so the next call asks again.
  vi.mocked(fetchAllConversations).mockRejectedValueOnce(new Error('offline'))
  expect(await peerImAccount(1, 1)).toBe('')
  haveConversations(10)
  expect(await peerImAccount(1, 1)).toBe('2')
})

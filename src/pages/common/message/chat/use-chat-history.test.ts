/*
 * Runs the chat history against a small backend made of a list of ids, and checks that no message
 * is lost, doubled or shown to the wrong user. Tests change `stored`, `recalled` or `fileUrl`
 * between calls to play what happens on the server meanwhile. Each test opens a chat through
 * `openChat`, which loads the first rows, and then drives the returned operations.
 */
import { effectScope, type Ref } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { ApiError, NETWORK_ERROR_CODE } from '@/api/api-error'
import { ChatMessageRecord, fetchConversationMessages, markMessagesRead } from '@/api/conversations'
import { isGuest, knownUserId, sessionUserId } from '@/stores/session'
import { fillHoles } from '@/utils/record'
import { message } from './testing'
import { useChatHistory } from './use-chat-history'

// The rest of the module stays real, since the replies are built with its `ChatMessageRecord`.
vi.mock('@/api/conversations', async (original) => ({
  ...(await original<object>()),
  fetchConversationMessages: vi.fn(),
  markMessagesRead: vi.fn(async () => {}),
}))
// The session id follows the user, so switching users also makes replies under way outdated.
vi.mock('@/api/tokens', () => ({ getSessionId: () => String(sessionUserId.value) }))
vi.mock('@/composables/messages/use-unread-total', () => ({
  bumpUnreadChanged: () => {},
  refreshUnreadCounts: async () => {},
}))
// `vi.mock` is hoisted above the imports, so `ref` has to be imported inside the factory.
vi.mock('@/stores/session', async () => {
  const { ref } = await import('vue')
  const session = { sessionNickname: ref(''), knownUserId: vi.fn(async () => 1) }
  return { ...session, isGuest: ref(false), sessionUserId: ref(1) }
})

/** The ids of the messages that the backend has, the oldest first: one was written each minute. */
let stored: number[] = []
let recalled: number[]
let minute: number
let fileUrl: string
const upTo = (last: number) => Array.from({ length: last }, (_, index) => index + 1)
const asked = () => vi.mocked(fetchConversationMessages).mock.calls.map(([, query]) => query!.page)

beforeEach(() => {
  vi.clearAllMocks()
  minute = 60_000
  recalled = []
  fileUrl = ''
  ;(sessionUserId as Ref<number>).value = 1
  ;(isGuest as Ref<boolean>).value = false
  // Pages count from the newest message: of 65, page 2 holds 45 down to 26. Set anew for each
  // test, as one of them replaces it for good.
  vi.mocked(fetchConversationMessages).mockImplementation(async (_id, query) => {
    const { page = 1, pageSize = 20 } = query!
    const list = stored
      .toReversed()
      .slice((page - 1) * pageSize, page * pageSize)
      .map((id) => {
        const createdAt = new Date(id * minute).toISOString()
        const isRecalled = Number(recalled.includes(id))
        return fillHoles({ id, senderUserId: 2, createdAt, isRecalled, fileUrl }, ChatMessageRecord)
      })
    return { total: stored.length, page, list }
  })
})

/**
 * The effect scope stands in for a component. `ids` is a function because each change puts a new
 * array into `source`.
 */
async function openChat(isInSight = () => true) {
  const options = { conversationId: 5, readOnly: false, isInSight }
  const history = effectScope().run(() => useChatHistory(options))!
  await history.load()
  return { ...history, ids: () => history.source.value.map(({ id }) => id) }
}

// Loading takes pages 1 and 2 to reach 40 rows, 26 to 65. Page 4 brings the last five, and the
// third `loadMore` asks for nothing.
test('a chat begins with its newest messages and reads on to its first one', async () => {
  stored = upTo(65)
  const { ids, loadMore, isComplete } = await openChat()
  expect(ids()).toEqual(upTo(65).slice(25))
  await loadMore()
  expect(isComplete.value).toBe(false)
  await loadMore()
  await loadMore()
  expect(ids()).toEqual(upTo(65))
  expect([isComplete.value, asked()]).toEqual([true, [1, 2, 3, 4]])
})

test('whose a message is shows only once it is known who reads', async () => {
  stored = upTo(3)
  const { source, refreshNew } = await openChat()
  stored = upTo(4)
  let tell!: (userId: number) => void
  vi.mocked(knownUserId).mockReturnValueOnce(new Promise((resolve) => (tell = resolve)))
  const refreshed = refreshNew()
  // Once `tell` is set, the page has been fetched and only the user's id is awaited.
  await expect.poll(() => tell).toBeDefined()
  expect(source.value).toHaveLength(3)
  tell(2)
  await refreshed
  expect(source.value.at(-1)).toMatchObject({ id: 4, out: true })
})

test('however many messages have come meanwhile, all of them are there', async () => {
  stored = upTo(30)
  const { ids, refreshNew } = await openChat()
  stored = upTo(85)
  // Takes four pages: the newest row shown is from minute 30, so reading goes on until a page
  // starts before minute 25, which the one from 6 to 25 does.
  await refreshNew()
  expect(ids()).toEqual(upTo(85))

  vi.mocked(fetchConversationMessages).mockRejectedValueOnce(new Error('offline'))
  vi.stubGlobal('reportError', () => {})
  stored = upTo(86)
  expect(await refreshNew()).toBe(false)
  expect(ids()).toEqual(upTo(85))
  vi.unstubAllGlobals()
})

test('whoever reads on while many messages have come misses none of them', async () => {
  stored = upTo(65)
  const { ids, loadMore, refreshNew } = await openChat()
  stored = upTo(140)
  // Page 3 now holds 81 to 100, all newer than 65, and these are left to `refreshNew`. Reading
  // goes on to page 7, until at least ten rows have been added.
  await loadMore()
  await refreshNew()
  expect(ids()).toEqual(upTo(140).slice(ids()[0]! - 1))
  expect(ids()[0]).toBeLessThan(26)
})

test('whoever deletes a message while older ones are on their way misses none of them', async () => {
  stored = upTo(100)
  const { dropRow, ids, isComplete, loadMore } = await openChat()
  const answer = vi.mocked(fetchConversationMessages).getMockImplementation()!
  // With 100 gone, page 3 holds 40 to 59 and row 60 has slipped into page 2. The next `loadMore`
  // starts at page 2, from 59 rows divided by 20, and finds it.
  vi.mocked(fetchConversationMessages).mockImplementationOnce(async (...call) => {
    stored = upTo(99)
    const reply = await answer(...call)
    dropRow(100)
    return reply
  })
  while (!isComplete.value) await loadMore()
  expect(ids()).toEqual(upTo(99))
})

test('news that a bad line has lost come a moment later', async () => {
  stored = upTo(3)
  const { ids, refreshNew } = await openChat()
  stored = upTo(4)
  // Faked before the failing call, so that the retry it schedules runs on this clock.
  vi.useFakeTimers()
  const lost = new ApiError(NETWORK_ERROR_CODE, '')
  vi.mocked(fetchConversationMessages).mockRejectedValueOnce(lost).mockRejectedValueOnce(lost)
  expect(await refreshNew()).toBe(false)
  await vi.advanceTimersByTimeAsync(6000)
  vi.useRealTimers()
  expect(ids()).toEqual(upTo(4))
})

test('what was taken back is gone, even when many messages have followed', async () => {
  // One second between messages keeps all 60 within the time for recalls, so page 1, from 41 on,
  // is not enough to reach row 30.
  minute = 1000
  stored = upTo(60)
  const { refreshNew, rowById } = await openChat()
  recalled = [30]
  await refreshNew()
  expect(rowById(30)).toMatchObject({ isRecalled: true })
})

test('what was taken back before others came is gone, too', async () => {
  stored = upTo(60)
  const { refreshNew, rowById } = await openChat()
  recalled = [59]
  // Page 1 then starts at 60, just after the recalled row. That is not yet before minute 55, so
  // page 2 is read too.
  stored = upTo(79)
  await refreshNew()
  expect(rowById(59)).toMatchObject({ isRecalled: true })
})

test('files whose address has run out get one that opens', async () => {
  stored = upTo(60)
  // By time alone, page 1 would do, as it starts at minute 41. The expired address of the rows
  // from 21 to 40 is what makes page 2 necessary.
  fileUrl = 'https://files.example/1?Expires=1'
  const { refreshNew, rowById } = await openChat()
  fileUrl = 'https://files.example/1?Expires=4102444800'
  await refreshNew()
  expect([21, 60].map((id) => rowById(id)!.mediaUrl)).toEqual([fileUrl, fileUrl])
})

test('after a deletion no older message is left out, and a late reply does not bring it back', async () => {
  stored = upTo(50)
  const { ids, refreshNew, loadMore, dropRow } = await openChat()
  const late = refreshNew()
  stored = stored.filter((id) => id !== 40)
  // The id is remembered as deleted, so the reply of `late` cannot restore it. The 39 rows left
  // make `loadMore` start again at page 1.
  dropRow(40)
  await late
  await loadMore()
  expect(ids()).toEqual(stored)
})

test('what shows nothing does not keep the reader from older messages', async () => {
  stored = upTo(100)
  const signal = { msgType: 'call', content: '{"bizType":"call","action":"invite"}' } as const
  const answer = vi.mocked(fetchConversationMessages).getMockImplementation()!
  vi.mocked(fetchConversationMessages).mockImplementation(async (...args) => {
    const reply = await answer(...args)
    // Rows 31 to 100 become call signals. Hidden rows do not count, so loading goes on to page 4,
    // where 21 to 30 are the first ten visible ones.
    const list = reply.list.map((row) => (row.id > 30 ? { ...row, ...signal } : row))
    return { ...reply, list }
  })
  const { source } = await openChat()
  expect(source.value.some(({ hidden }) => !hidden)).toBe(true)
})

test('a message that came through the service is there once', async () => {
  stored = upTo(3)
  const { source, appendIncoming } = await openChat()
  // The second has the same key and is dropped, though its id differs.
  for (const id of [-5, -6]) appendIncoming(message({ id, imMsgKey: 'k' }))
  expect(source.value.map(({ id }) => id)).toEqual([1, 2, 3, -5])
})

test('only what the user sees counts as read, and once', async () => {
  stored = upTo(3)
  let isSeen = false
  const { refreshNew } = await openChat(() => isSeen)
  expect(markMessagesRead).not.toHaveBeenCalled()
  // Coming into sight reports nothing by itself here; the next refresh does, and the one after it
  // finds row 3 already reported.
  isSeen = true
  await refreshNew()
  await refreshNew()
  expect(vi.mocked(markMessagesRead).mock.calls).toEqual([
    [{ conversationId: 5, lastReadMessageId: 3 }],
  ])
})

test('what one user has asked for is not shown to the next one', async () => {
  stored = upTo(3)
  const { ids, load, refreshNew } = await openChat()
  stored = upTo(9)
  const late = refreshNew()
  ;(sessionUserId as Ref<number>).value = 2
  // The session changed while the reply was under way, so it is thrown away and the rows stay as
  // they were. Loading as a guest then only empties the list.
  expect(await late).toBe(false)
  expect(ids()).toEqual(upTo(3))
  ;(isGuest as Ref<boolean>).value = true
  await load()
  expect(ids()).toEqual([])
})

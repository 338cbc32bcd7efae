/*
 * Runs the comments of a post against a mocked forum API, in effect scopes that stop when a test
 * ends. Loading, opening a thread and taking a comment back go through the composable, while news
 * of a post's comments arrives through the shared lastCommentChange. The tests read the rows, the
 * reply count and the number of requests.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { deletePostComment, fetchForumPosts, fetchPostComments, PostComment } from '@/api/forum'
import { lastCommentChange } from '@/stores/forum-signals'
import { fillHoles } from '@/utils/record'
import { useForumList } from '../forum-list/use-forum-list'
import { usePostComments } from './use-post-comments'

vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/composables/navigation/login-guard', () => ({ ensureSignedIn: () => true }))
vi.mock('@/composables/loading/use-realtime-events', () => ({ useRealtimeEvents: vi.fn() }))
vi.mock('@/api/forum', async (original) => ({
  ...(await original<object>()),
  fetchPostComments: vi.fn(),
  fetchForumPosts: vi.fn(async () => ({ list: [] })),
  deletePostComment: vi.fn(async () => {}),
}))

/** The post has 25 comments, the newest first, each with an answer. */
beforeEach(() => {
  // Requests are counted anew for each test, and the implementation is set again because one test
  // replaces it with fixed results.
  vi.clearAllMocks()
  vi.mocked(fetchPostComments).mockImplementation(async (_id, { page = 1, pageSize = 20 } = {}) => {
    // Ids run from 25 down to 1, so at 20 a page the second one holds 5 to 1. The answer to
    // comment 2 has the id 102.
    const ids = Array.from({ length: 25 }, (_, index) => 25 - index)
    const list = ids
      .slice((page - 1) * pageSize, page * pageSize)
      .map((id) => fillHoles({ id, replies: [{ id: 100 + id }] }, PostComment))
    return { total: 25, page, list }
  })
})

function commentsOn(postId: number) {
  // Outside of a component nothing would stop the watchers, and one left over would still react to
  // the shared signal in later tests.
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  return scope.run(() => usePostComments(() => postId))!
}

test('a thread from the second page stays open when something is said or taken back', async () => {
  const comments = commentsOn(3)
  await comments.load()
  await comments.loadMore()
  comments.threadId.value = 2
  const shownKeys = () => comments.shownRows.value.map(({ key }) => key)
  expect(shownKeys()).toEqual(['c2', 'c102'])

  // The last row but one is the thread of comment 2, and its second entry is answer 102.
  comments.askRemove(comments.rows.value.at(-2)![1]!)
  await comments.removal.onOk('')
  expect(deletePostComment).toHaveBeenCalledWith(102)
  // Two calls loaded the pages; the third is the reading after the removal.
  await expect.poll(() => fetchPostComments).toHaveBeenCalledTimes(3)
  await nextTick()
  // The mocked backend removes nothing, so 102 is still expected. What counts is that the thread
  // and all 25 rows outlast the new reading, though comment 2 is not among the newest 20.
  expect([shownKeys(), comments.rows.value.length]).toEqual([['c2', 'c102'], 25])
})

test('another post’s comments are none of its business, and without a post nothing is asked for', async () => {
  const [comments, none] = [commentsOn(3), commentsOn(0)]
  comments.replyCount.value = 8
  await comments.load()
  await none.load()
  // The signal names post 4, so neither the count of post 3 nor the number of requests may change.
  lastCommentChange.value = { postId: 4, replyCount: 1 }
  await nextTick()
  expect([comments.replyCount.value, none.isEmpty.value]).toEqual([8, true])
  expect(fetchPostComments).toHaveBeenCalledOnce()
  // Now the post is the right one: its new count is taken over and the comments are read a second
  // time.
  lastCommentChange.value = { postId: 3, replyCount: 9 }
  await nextTick()
  expect([comments.replyCount.value, vi.mocked(fetchPostComments).mock.calls.length]).toEqual([
    9, 2,
  ])
})

test('after the only comment is taken back none is counted, and the cards of posts are read anew, once', async () => {
  const only = fillHoles({ id: 1 }, PostComment)
  vi.mocked(fetchPostComments).mockResolvedValue({ total: 1, page: 1, list: [only] })
  const comments = commentsOn(3)
  comments.replyCount.value = 1
  await comments.load()
  // Changed only after the first load, so that the reading after the removal finds the post
  // without comments.
  vi.mocked(fetchPostComments).mockResolvedValue({ total: 0, page: 1, list: [] })
  const forum = effectScope()
  onTestFinished(() => forum.stop())
  // This is the first reading of the posts; the removal must cause exactly one more.
  await forum.run(useForumList)!.posts.refresh()
  comments.askRemove(comments.rows.value[0]![0])
  await comments.removal.onOk('')
  await expect.poll(() => comments.replyCount.value).toBe(0)
  // Whether it still holds the place of answers, only the backend knows.
  expect(fetchForumPosts).toHaveBeenCalledTimes(2)
})

test('the number over the comments is that of the comments below, also when others have commented', async () => {
  const comments = commentsOn(3)
  comments.replyCount.value = 48
  await comments.load()
  await nextTick()
  // Of the 25 comments, 20 are loaded with an answer each, 40 in all; with some still to come, the
  // given 48 stands.
  expect(comments.replyCount.value).toBe(48)
  await comments.loadMore()
  await nextTick()
  // Now all are loaded, 25 comments and 25 answers, and their sum replaces the 48.
  expect(comments.replyCount.value).toBe(50)
})

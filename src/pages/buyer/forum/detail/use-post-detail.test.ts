/*
 * Checks when the comments of a post are fetched, with the requests mocked so that the test
 * decides when each post arrives. A change of language overtakes the first load, and both together
 * must fetch the comments just once.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { fetchForumPost, fetchPostComments, PostComment, PostDetail } from '@/api/forum'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { usePostDetail } from './use-post-detail'

vi.mock('@/composables/navigation/login-guard', () => ({ ensureSignedIn: () => true }))
vi.mock('@/composables/loading/use-realtime-events', () => ({ useRealtimeEvents: vi.fn() }))
vi.mock('@/api/forum', async (original) => ({
  ...(await original<object>()),
  fetchForumPost: vi.fn(),
  fetchPostComments: vi.fn(),
}))

test('the comments come with the post, also when another language is chosen while it loads', async () => {
  await setLocale('en')
  // Each request for the post adds its resolver: index 0 answers the first load, index 1 the
  // reload in the new language.
  const answers: (() => void)[] = []
  vi.mocked(fetchForumPost).mockImplementation(
    () => new Promise((resolve) => answers.push(() => resolve(fillHoles({ id: 3 }, PostDetail)))),
  )
  const list = [fillHoles({ id: 1 }, PostComment)]
  vi.mocked(fetchPostComments).mockResolvedValue({ total: 1, page: 1, list })
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  const { post, comments } = scope.run(() => usePostDetail(3))!

  const overtaken = post.load()
  await setLocale('ru')
  await nextTick()
  answers[0]!()
  expect(await overtaken).toBe(false)
  answers[1]!()
  await expect.poll(() => comments.rows.value.length).toBe(1)
  expect(fetchPostComments).toHaveBeenCalledOnce()

  // A post is shown by now, so its comments are requested at once, without waiting for the post.
  void post.load()
  expect(fetchPostComments).toHaveBeenCalledTimes(2)
})

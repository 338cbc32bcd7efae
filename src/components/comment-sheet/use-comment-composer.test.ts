/*
 * Checks what `useCommentComposer` sends, what it clears afterwards and what it keeps when sending
 * fails or the user goes on writing. The API, the toast and the login guard are mocked, while
 * uploader, content blocks and `lastCommentChange` are real. `startWriting` makes a composer for a
 * post with 8 comments that already holds one uploaded photo, so a test only adds the text, car or
 * target it is about.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { ApiError } from '@/api/api-error'
import { ensureSignedIn } from '@/composables/navigation/login-guard'
import { showToast } from '@/platform/device/toast'
import { lastCommentChange } from '@/stores/forum-signals'
import type { CardPickRow } from '../card-pick/card-pick-page'
import { useCommentComposer } from './use-comment-composer'

/**
 * Mock factories run before the rest of the module, so the spies they hand out have to be hoisted
 * with them.
 */
const { add, reply } = vi.hoisted(() => {
  const answer = async () => {}
  return { add: vi.fn(answer), reply: vi.fn(answer) }
})
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/composables/navigation/login-guard', () => ({ ensureSignedIn: vi.fn(() => true) }))
vi.mock('@/api/forum', async (original) => ({
  ...(await original<object>()),
  // The mocked functions return the spy instead of being it; the arguments of a sent comment are
  // found on `add` and `reply`.
  addPostComment: () => add,
  replyPostComment: () => reply,
}))

const car = { id: 7, title: 'Li Auto L7' } as CardPickRow
const toasts = () => vi.mocked(showToast).mock.calls.map(([text]) => text)

beforeEach(() => {
  // Forgets the calls but keeps a set return value, which is why the guest test has to sign the
  // user in again at its end.
  vi.clearAllMocks()
  lastCommentChange.value = undefined
})

function startWriting() {
  const writing = effectScope().run(() => useCommentComposer(() => ({ postId: 3, replyCount: 8 })))!
  writing.photos.prefill([{ url: 'a', key: 'a' }])
  return writing
}

test('photos alone say nothing, and a guest is asked to sign in once there is something to send', async () => {
  const { text, send } = startWriting()
  vi.mocked(ensureSignedIn).mockReturnValue(false)
  await send()
  // The empty check comes before the login guard: nobody is asked to sign in for a comment that
  // could not be sent anyway.
  expect([toasts(), vi.mocked(ensureSignedIn).mock.calls.length]).toEqual([
    ['common.commentEmpty'],
    0,
  ])
  text.value = 'Hi'
  await send()
  expect(ensureSignedIn).toHaveBeenCalledOnce()
  expect(add).not.toHaveBeenCalled()
  vi.mocked(ensureSignedIn).mockReturnValue(true)
})

test('text, photos and car go out together, once; what failed can be sent again', async () => {
  const writing = startWriting()
  writing.text.value = ' Hi '
  writing.car.value = car
  add.mockRejectedValueOnce(new ApiError(-1, ''))
  await writing.send()
  // After a failure, text, photo and car are all still there for the next attempt.
  expect([writing.text.value, writing.photos.media.value.length, writing.car.value]).toEqual([
    ...[' Hi ', 1, car],
  ])
  await writing.send()
  // The text goes out as it was typed, spaces included; trimming only decides whether it is empty.
  // The blocks stand in the order text, images, car.
  expect(add.mock.lastCall).toEqual([
    3,
    {
      content: [
        { type: 'text', data: { text: ' Hi ' } },
        { type: 'image', data: { url: 'a' } },
        { type: 'card', data: { vehicleId: 7 } },
      ],
    },
  ])
  expect([writing.text.value, writing.photos.media.value.length, writing.car.value]).toEqual([
    ...['', 0, undefined],
  ])
  expect(lastCommentChange.value).toEqual({ postId: 3, replyCount: 9 })
})

test('what is gone is no longer answered, and what was typed for it stays', async () => {
  const { text, replyTo, send } = startWriting()
  text.value = 'Yes'
  replyTo.value = { id: 5, authorName: 'Ann' }
  // Code 65 counts as not found, which ends the reply. The error of another kind would leave the
  // target in place.
  reply.mockRejectedValueOnce(new ApiError(65, 'This comment has been deleted'))
  await send()
  expect([text.value, replyTo.value]).toEqual(['Yes', undefined])
  // All who show the comments read them anew.
  expect(lastCommentChange.value).toEqual({ postId: 3, replyCount: 8 })
})

test('an answer goes to the comment that it was written for, and what is typed meanwhile stays', async () => {
  const { text, replyTo, send } = startWriting()
  text.value = 'Yes'
  replyTo.value = { id: 5, authorName: 'Ann' }
  // By the time `send` returns its promise it has taken the text and the target, so the changes
  // below do not reach the request.
  const sent = send()
  text.value = 'Yes, and'
  replyTo.value = { id: 6, authorName: 'Bob' }
  await sent
  expect(reply.mock.lastCall!.slice(0, 2)).toEqual([3, 5])
  // Clearing compares with what was sent: the text and the target have both changed since, so both
  // stay.
  expect([text.value, replyTo.value.id]).toEqual(['Yes, and', 6])
})

/*
 * Follows messages from the call that sends them to the row the user sees, with the messaging
 * service, the backend, uploads and pickers all mocked. The usual path is a send through the
 * service and then a report to the backend; other tests make one of these steps fail and look at
 * the row's state, at what a retry repeats and at what is kept. Unsent messages outlive the chat
 * that wrote them, so the state is emptied by signing out before each test.
 */
import { effectScope, nextTick, shallowRef, type Ref } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { ApiError, NETWORK_ERROR_CODE } from '@/api/api-error'
import {
  postConversationMessage,
  reportSentMessage,
  type SentMessageReport,
} from '@/api/conversations'
import { startUpload } from '@/api/upload'
import type { ChatMessage } from '@/composables/chat/chat-message'
import { peerImAccount } from '@/composables/chat/conversation-lookup'
import { sendThroughIm } from '@/composables/chat/im-send'
import { fileAt, pickImages, pickVideo } from '@/platform/device/pickers'
import { showToast } from '@/platform/device/toast'
import { beforeLogoutHooks } from '@/stores/auth-hooks'
import { knownUserId, sessionUserId } from '@/stores/session'
import { sendQueueOf } from './send-queue'
import { message } from './testing'
import { useChatSend } from './use-chat-send'

vi.mock('@/api/conversations', () => ({
  ChatUploadResult: {},
  postConversationMessage: vi.fn(),
  reportSentMessage: vi.fn(),
}))
vi.mock('@/api/upload', () => ({ startUpload: vi.fn() }))
vi.mock('@/composables/chat/conversation-lookup', () => ({ peerImAccount: vi.fn() }))
vi.mock('@/composables/chat/im-send', () => ({ sendThroughIm: vi.fn() }))
vi.mock('@/composables/chat/im-login', () => ({
  imAvailable: () => true,
  isImConfigConflict: () => false,
}))
vi.mock('@/composables/app-log/breadcrumbs', () => ({ recordBreadcrumb: () => {} }))
vi.mock('@/platform/device/pickers', () => ({
  pickImages: vi.fn(),
  pickVideo: vi.fn(),
  fileAt: vi.fn(),
}))
vi.mock('@/utils/choose-images', () => ({
  // An empty path stands for a picture that cannot be opened.
  openablePicture: async (path: string) => (path.includes('damaged') ? '' : path),
}))
// The added ending shows whether a photo went through shrinking.
vi.mock('@/utils/shrink-picture', () => ({ shrinkPhoto: async (path: string) => `${path}.small` }))
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/stores/auth-hooks', () => ({ beforeLogoutHooks: [] }))
// Mock factories are hoisted above the imports, so ref has to be imported inside.
vi.mock('@/stores/session', async () => ({
  sessionUserId: (await import('vue')).ref(1),
  knownUserId: vi.fn(),
}))

/**
 * The mocked list starts empty, so the hooks run here are those the code under test has added to
 * it on import.
 */
const signOut = () => void beforeLogoutHooks.forEach((hook) => hook())

const MB = 1024 * 1024

beforeEach(() => {
  // The reset also wipes the implementations, so the defaults below have to be set after it, for
  // each test anew.
  vi.resetAllMocks()
  // Every chat here has the id 5, so messages and drafts left by one test would show up in the
  // next.
  signOut()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  ;(sessionUserId as Ref<number>).value = 1
  // An account that is not empty lets messages go through the service; the card test below sets an
  // empty one.
  vi.mocked(peerImAccount).mockResolvedValue('2')
  vi.mocked(sendThroughIm).mockImplementation(async ({ mark, msgType, content }) => {
    // The mark comes back as the message key, so a row can be matched with what was sent and
    // reported.
    return { imMsgKey: mark, msgType, content } as SentMessageReport
  })
})

/**
 * The scope stands in for the page: leave() stops it as going away from the chat would, while a
 * send may still be running.
 */
function openChat() {
  const history = shallowRef<readonly ChatMessage[]>([])
  const scope = effectScope()
  const sending = scope.run(() =>
    useChatSend({
      conversationId: 5,
      canSend: () => true,
      history: () => history.value,
      afterSend: async () => false,
    }),
  )!
  const rows = () =>
    sending.pendingRows.value.map(({ id, text }) => [text, sending.sendStates.value.get(id)])
  const lastId = () => sending.pendingRows.value.at(-1)!.id
  return { ...sending, history, rows, lastId, leave: () => scope.stop() }
}

const sentThroughIm = () => vi.mocked(sendThroughIm).mock.calls.map(([sent]) => sent)
const posted = () => vi.mocked(postConversationMessage).mock.calls.map(([, sent]) => sent)

test('a message shows from the first moment on, until the history has it', async () => {
  const { sendText, rows, history, pendingRows } = openChat()
  const sent = sendText('  Hello ')
  // Read before anything is awaited: the row is there at once, with its text already trimmed.
  expect(rows()).toEqual([['Hello', 'sending']])
  await sent
  expect(rows()).toEqual([['Hello', 'sent']])
  expect(reportSentMessage).toHaveBeenCalledOnce()

  // The pending row gives way to the history's row because both carry the same message key, though
  // their ids differ.
  history.value = [message({ id: 9, imMsgKey: pendingRows.value[0]!.imMsgKey })]
  expect(rows()).toEqual([])
  expect([await sendText('   '), rows()]).toEqual([false, []])
})

test('what is written before it is known who writes goes out once it is', async () => {
  const userId = sessionUserId as Ref<number>
  // 0 means that the user is not known yet; the mocked lookup sets the id as it resolves.
  userId.value = 0
  vi.mocked(knownUserId).mockImplementation(async () => (userId.value = 1))
  const { sendText, rows } = openChat()
  await sendText('Hello')
  expect(rows()).toEqual([['Hello', 'sent']])
})

test('a message that has failed is the same one when it is tried again', async () => {
  const { sendText, retryRow, rows, lastId } = openChat()
  vi.mocked(sendThroughIm).mockRejectedValueOnce(new Error('no answer'))
  await sendText('Hello')
  expect(rows()).toEqual([['Hello', 'failed']])
  // Two taps at once make one retry: the service gets two sends in all, the failed one and this
  // one, both with the same mark.
  await Promise.all([retryRow(lastId()), retryRow(lastId())])
  const [first, ...others] = sentThroughIm().map(({ mark }) => mark)
  expect(others).toEqual([first])
})

test('a message that has failed can be given up, and no other one', async () => {
  const { sendText, failedRowById, dropRow, rows, lastId } = openChat()
  vi.mocked(sendThroughIm).mockRejectedValueOnce(new Error('no answer'))
  await sendText('Hello')
  expect(failedRowById(lastId())).toMatchObject({ text: 'Hello' })
  dropRow(lastId())
  expect(rows()).toEqual([])
  await sendText('Hi')
  // The second message was sent, so it is not handed out as one that can be given up.
  expect(failedRowById(lastId())).toBeUndefined()
})

test('what the other one has already is only reported again, and cannot be given up', async () => {
  const { sendText, retryRow, failedRowById, rows, lastId } = openChat()
  // The service has taken the message and only the report fails. The row reads as failed, but a
  // retry must not send it a second time.
  vi.mocked(reportSentMessage).mockRejectedValueOnce(new ApiError(NETWORK_ERROR_CODE, ''))
  await sendText('Hello')
  expect(rows()).toEqual([['Hello', 'failed']])
  expect(failedRowById(lastId())).toBeUndefined()
  // The history may have it: only a refusal is a failure for sure.
  expect(showToast).not.toHaveBeenCalled()
  vi.mocked(reportSentMessage).mockRejectedValueOnce(new ApiError(65, 'The car is gone'))
  await retryRow(lastId())
  expect(showToast).toHaveBeenCalledExactlyOnceWith('The car is gone')
  await retryRow(lastId())
  expect(rows()).toEqual([['Hello', 'sent']])
  // Three attempts in all: one send through the service, and three reports, of which the last
  // succeeds.
  expect(sendThroughIm).toHaveBeenCalledOnce()
  expect(reportSentMessage).toHaveBeenCalledTimes(3)
})

test('without the account of the other one a card goes through the backend, as what it is', async () => {
  vi.mocked(peerImAccount).mockResolvedValue('')
  const { sendCard, pendingRows } = openChat()
  await sendCard('order_card', '{"orderId":3}')
  expect(posted()).toMatchObject([{ msgType: 'order_card', content: '{"orderId":3}', fileUrl: '' }])
  // The post carries the key of the pending row, by which the history can later replace it.
  expect(posted()[0]!.imMsgKey).toBe(pendingRows.value[0]!.imMsgKey)
  expect(startUpload).not.toHaveBeenCalled()
})

test('what the service refuses is for the backend, which tells the user why', async () => {
  // The service refuses first and the backend refuses the post that follows, so the row ends as
  // failed.
  vi.mocked(sendThroughIm).mockRejectedValueOnce(new Error('20007 blocked by this user'))
  vi.mocked(postConversationMessage).mockRejectedValueOnce(new ApiError(1, 'Not accepted'))
  const { sendText, rows } = openChat()
  await sendText('Hello')
  expect(posted()).toMatchObject([{ content: 'Hello' }])
  expect(rows()).toEqual([['Hello', 'failed']])
})

test('a damaged photo is not sent, and one that moves goes as it is', async () => {
  const { sendToolMedia, rows } = openChat()
  for (const name of ['damaged.jpg', 'wave.gif']) {
    const file = { path: `/media/1/${name}`, name, size: 1 }
    vi.mocked(pickImages).mockResolvedValueOnce({ files: [file], error: '' })
    await sendToolMedia('img')
  }
  expect(sendThroughIm).toHaveBeenCalledOnce()
  // The path has no ".small" at its end: the moving picture was not shrunk. The damaged one left
  // no row either.
  expect(sentThroughIm()).toMatchObject([{ localPath: '/media/1/wave.gif' }])
  expect(rows()).toHaveLength(1)
})

test('a large video is uploaded once for the backend, however often it is tried', async () => {
  const file = { path: '/media/1/clip.mp4', name: 'clip.mp4', size: 30 * MB }
  vi.mocked(pickVideo).mockResolvedValue({ files: [file], error: '' })
  vi.mocked(startUpload).mockReturnValue({
    reply: Promise.resolve({ url: 'clip', fileName: '', fileSize: 0, bucket: '' }),
    abort: () => {},
  })
  // The first post fails after the upload is done, so the retry has an address to reuse and posts
  // the same "clip" again.
  vi.mocked(postConversationMessage).mockRejectedValueOnce(new Error('offline'))
  const { sendToolMedia, retryRow, lastId } = openChat()
  await sendToolMedia('video')
  await retryRow(lastId())
  expect(startUpload).toHaveBeenCalledOnce()
  expect(posted()).toMatchObject([{ fileUrl: 'clip' }, { fileUrl: 'clip', fileName: 'clip.mp4' }])
})

// Exactly 10 MB still goes through the service and one byte more does not; neither does a size of
// 0.
test.each([
  [10 * MB, 1],
  [10 * MB + 1, 0],
  [0, 0],
])(
  'a photo that has %i bytes when it is made smaller goes through the service %i times',
  async (size, times) => {
    vi.mocked(startUpload).mockImplementation(() => {
      return { reply: Promise.reject(new Error('offline')), abort: () => {} }
    })
    const photo = { path: '/media/1/a.jpg', name: 'a.jpg', size: 30 * MB }
    vi.mocked(pickImages).mockResolvedValue({ files: [photo], error: '' })
    // The picked photo has 30 MB, so the first case passes only if the size of the smaller file is
    // the one that counts.
    vi.mocked(fileAt).mockImplementation((path) => ({ path, name: 'a.jpg', size }))
    const { sendToolMedia, rows } = openChat()
    await sendToolMedia('img')
    expect(sendThroughIm).toHaveBeenCalledTimes(times)
    // Above 10 MB no row is left, while a size of 0 leaves one. Both show a single message to the
    // user.
    expect(rows()).toHaveLength(size > 10 * MB ? 0 : 1)
    expect(showToast).toHaveBeenCalledTimes(times ? 0 : 1)
  },
)

test('the backend gets messages in their order, and none in the name of the next user', async () => {
  const ends: (() => void)[] = []
  // Each report hangs until its entry in ends is called, so the test decides when the next message
  // gets its turn.
  vi.mocked(reportSentMessage).mockImplementation(() => new Promise((end) => ends.push(end)))
  const { sendText } = openChat()
  const all = ['one', 'two', 'three'].map(sendText)
  await expect.poll(() => ends).toHaveLength(1)
  ends[0]!()
  await expect.poll(() => ends).toHaveLength(2)
  ;(sessionUserId as Ref<number>).value = 2
  // The user changes while "two" is being reported. That report still counts, but "three" has not
  // started and resolves to false without being reported.
  ends[1]!()
  expect(await Promise.all(all)).toEqual([true, true, false])
  const reported = vi.mocked(reportSentMessage).mock.calls.map(([report]) => report.content)
  expect(reported).toEqual(['one', 'two'])
})

test('what was not sent waits for whoever comes back to the chat, and for nobody else', async () => {
  vi.mocked(sendThroughIm).mockRejectedValueOnce(new Error('offline'))
  const { sendText, leave } = openChat()
  const sent = sendText('Hello')
  // The chat is left before the send fails, so the failure has to be kept outside the page for the
  // next openChat() to show it.
  leave()
  await sent
  const { draft } = sendQueueOf(5)
  draft.value = 'Half a'
  expect(openChat().rows()).toEqual([['Hello', 'failed']])
  signOut()
  // Signing out empties both the unsent messages and the draft.
  expect([openChat().rows(), draft.value]).toEqual([[], ''])
})

test('what was written when the session had run out can be sent after signing in again', async () => {
  const { sendText, retryRow, rows, lastId } = openChat()
  const user = sessionUserId as Ref<number>
  vi.mocked(sendThroughIm).mockImplementationOnce(async () => {
    // The id falls to 0 in the middle of the send. That is nobody, not another user, so the
    // message is kept for the return of user 1.
    user.value = 0
    throw new Error('signed out')
  })
  await sendText('Hello')
  user.value = 1
  expect(rows()).toEqual([['Hello', 'failed']])
  await retryRow(lastId())
  expect(rows()).toEqual([['Hello', 'sent']])

  user.value = 2
  // Another user signing in clears the rows, which is given a tick to take effect.
  await nextTick()
  expect(rows()).toEqual([])
})

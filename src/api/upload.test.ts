/*
 * Runs `startUpload` with the real token functions and a fake platform sender, to show when a file
 * is sent twice and when the upload ends. `setUp` signs in with the token `old`, which the fake
 * refuses, so an answered first sending leads to `httpHooks.refreshHook`, set by the test that
 * needs it. The tests then compare how the reply settles with the tokens that were sent.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { uploadFile } from '@/platform/network/upload'
import { httpHooks } from './http-hooks'
import { OssObjectRef } from './object-storage'
import { clearSessionTokens, getAccessToken, renewTokens, saveTokens } from './tokens'
import { startUpload, UPLOAD_ABORTED } from './upload'

vi.mock('@/platform/network/upload', () => ({ uploadFile: vi.fn() }))

const sentTokens = () =>
  vi.mocked(uploadFile).mock.calls.map(([{ headers }]) => headers!.Authorization)

/** A backend that takes the new token alone; `onSend` runs with each sending, and can leave it on its way. */
function setUp(onSend = (_count: number, answer: () => void) => answer()) {
  // Also drops the recorded calls, so that `sentTokens` counts from 1 in each test.
  vi.mocked(uploadFile).mockReset()
  vi.mocked(uploadFile).mockImplementation(({ headers }) => {
    // The refusal is the envelope's code; the HTTP status stays 200.
    const code = headers!.Authorization === 'Bearer new' ? 0 : 401
    const body = JSON.stringify({ code, data: { key: 'k' } })
    let abort!: () => void
    const result = new Promise<
      { status: number; headers: object; body: string } | { error: string }
    >((resolve) => {
      // Ending it resolves with an error instead of rejecting, the form for which `startUpload`
      // checks.
      abort = () => resolve({ error: 'aborted' })
      onSend(sentTokens().length, () => resolve({ status: 200, headers: {}, body }))
    })
    return { result: result as ReturnType<typeof uploadFile>['result'], abort }
  })
  // Has to come first, since `startUpload` reads the session id at once.
  saveTokens('old', 'refresh', 0, 0)
  return startUpload('POST /common/oss/upload', OssObjectRef, '/media/1/a.jpg')
}

afterEach(clearSessionTokens)

test('a file that an expired token could not bring is sent again with a new one', async () => {
  httpHooks.refreshHook = async () => {
    renewTokens('new', 'refresh', 0, 0)
    return 'ok'
  }
  expect(await setUp().reply).toMatchObject({ key: 'k' })
  expect(sentTokens()).toEqual(['Bearer old', 'Bearer new'])
})

test.each(['expired', 'other'] as const)('a renewal that is %s ends it', async (answer) => {
  httpHooks.refreshHook = async () => answer
  await expect(setUp().reply).rejects.toMatchObject({ code: 401 })
  expect(sentTokens()).toHaveLength(1)
  expect(getAccessToken()).toBe(answer === 'expired' ? '' : 'old')
})

test('what was sent before somebody else has signed in is no file of his', async () => {
  const upload = setUp((_, answer) => {
    // A new session id is stored before the answer arrives, so the session check throws ahead of
    // the 401.
    saveTokens('new', 'refresh', 0, 0)
    answer()
  })
  await expect(upload.reply).rejects.toBe(UPLOAD_ABORTED)
  expect(sentTokens()).toEqual(['Bearer old'])
})

test.each([
  ['the first sending', 1, 1],
  ['the renewal', 0, 1],
  ['the second sending', 2, 2],
])('it can be ended during %s', async (_, heldSending, sendings) => {
  // Sendings count from 1, so a held number of 0 leaves none of them waiting.
  const upload = setUp((count, answer) => count !== heldSending && answer())
  httpHooks.refreshHook = async () => {
    if (!heldSending) upload.abort()
    renewTokens('new', 'refresh', 0, 0)
    return 'ok'
  }
  if (heldSending) {
    // The second sending starts only after the asynchronous renewal, so the test waits for its
    // call before ending it.
    await expect.poll(sentTokens).toHaveLength(heldSending)
    upload.abort()
  }
  await expect(upload.reply).rejects.toBe(UPLOAD_ABORTED)
  expect(sentTokens()).toHaveLength(sendings)
})

/*
 * Runs real uploads in a browser while the DevTools protocol pauses requests to the test address
 * and the answer handler replies in place of a server. Interception goes on before each test and
 * off after it, and the record of what was sent starts empty. An address ending in /silent is
 * recorded but never answered.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { cdp } from 'vitest/browser'
import { addMediaFile } from '../files/media-files'
import { uploadFile } from './upload'

interface PausedRequest {
  requestId: string
  request: { url: string; method: string; headers: Record<string, string>; postData?: string }
}

interface Session {
  send: (method: string, params?: object) => Promise<void>
  on: (event: string, listener: (event: PausedRequest) => void) => void
  off: (event: string, listener: (event: PausedRequest) => void) => void
}

const session = cdp() as unknown as Session
let sent: PausedRequest['request'][] = []

function answer({ requestId, request }: PausedRequest) {
  sent.push(request)
  // The request stays paused, so only the upload's own timeout or abort can end it.
  if (request.url.endsWith('/silent')) return
  void session.send('Fetch.fulfillRequest', {
    requestId,
    responseCode: 413,
    responseHeaders: [{ name: 'X-Reason', value: 'size' }],
    body: btoa('{"code":7}'),
  })
}

beforeEach(async () => {
  sent = []
  // The listener comes first, so that no request is paused with nobody to answer it.
  session.on('Fetch.requestPaused', answer)
  await session.send('Fetch.enable', { patterns: [{ urlPattern: '*/test-upload/*' }] })
})

afterEach(async () => {
  session.off('Fetch.requestPaused', answer)
  await session.send('Fetch.disable')
})

const path = addMediaFile(new Blob(['pixels'], { type: 'image/jpeg' }), 'front.jpg')

test('sends a local file as a form, and any status is an answer', async () => {
  const { result } = uploadFile({
    url: '/test-upload/oss',
    path: `file://${path}`,
    headers: { Authorization: 'Bearer 1' },
  })
  // A 413 still reaches onload, so it resolves with a status, not an error. The browser gives
  // header names in lower case, hence x-reason.
  expect(await result).toEqual({
    status: 413,
    headers: expect.objectContaining({ 'x-reason': 'size' }),
    body: '{"code":7}',
  })
  expect(sent).toHaveLength(1)
  expect(sent[0]!.headers.Authorization).toBe('Bearer 1')
  expect(sent[0]!.postData).toMatch(
    /name="file"; filename="front.jpg"\r\nContent-Type: image\/jpeg\r\n\r\npixels\r\n/,
  )
})

test('ends with a text when its time is up, when it is aborted and when the file is gone', async () => {
  const url = '/test-upload/silent'
  // Both uploads run side by side: this one uses up its 100 ms, the other is aborted at once.
  const late = uploadFile({ url, path, timeout: 100 })
  const aborted = uploadFile({ url, path })
  aborted.abort()
  expect(await late.result).toEqual({ error: 'upload timed out' })
  expect(await aborted.result).toEqual({ error: 'upload aborted' })
  expect(await uploadFile({ url, path: '/media/0/gone.jpg' }).result).toEqual({
    error: 'no such file: /media/0/gone.jpg',
  })
})

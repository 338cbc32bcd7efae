/*
 * Tests requests, uploads and downloads in a real browser against a server that exists only in the
 * browser's debugging protocol. Addresses with /test-server/ are paused there, noted in the shared
 * list of sent requests, and answered by a fixed rule or left hanging. The tests then compare what
 * the caller got with what was sent. The interception must be working before the first test and is
 * switched off after the last.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { cdp } from 'vitest/browser'
import { displayUrl } from '../files/display-url'
import { addMediaFile } from '../files/media-files'
import { downloadFile } from './download'
import { request } from './request'
import { endDeadRequests } from './under-way'
import { uploadFile } from './upload'

/**
 * The part of the protocol's paused request that the tests read; the id is needed to answer it.
 */
interface PausedRequest {
  requestId: string
  request: { url: string; method: string; headers: Record<string, string>; postData?: string }
}

interface Session {
  send: (method: string, params?: object) => Promise<void>
  on: (event: string, listener: (event: PausedRequest) => void) => void
}

/**
 * The cast gives the session just the two calls used here, with the event's type spelled out.
 */
const session = cdp() as unknown as Session
let sent: PausedRequest['request'][] = []

/** A server that refuses everything, except that it never answers on "/silent". */
function answer({ requestId, request: asked }: PausedRequest) {
  sent.push(asked)
  // Without an answer the request stays paused, so its sender has to end it by a timeout, an abort
  // or a dead line.
  if (asked.url.endsWith('/silent')) return
  // The protocol takes the body in base64, hence btoa.
  void session.send('Fetch.fulfillRequest', {
    requestId,
    responseCode: asked.url.endsWith('/file') ? 200 : 413,
    responseHeaders: [{ name: 'X-Auth-Reason', value: 'frozen' }],
    body: btoa('{"code":7}'),
  })
}

beforeAll(async () => {
  // The first call makes the session, which the listener needs.
  await session.send('Fetch.disable')
  session.on('Fetch.requestPaused', answer)
  await session.send('Fetch.enable', { patterns: [{ urlPattern: '*/test-server/*' }] })
  // The page hears of it a little later.
  await vi.waitFor(async () => expect((await fetch('/test-server/')).status).toBe(413))
})
// A request that is paused late goes into the list of whichever test runs by then.
beforeEach(() => void (sent = []))
afterAll(() => session.send('Fetch.disable'))

/**
 * Header names come back in lower case, though the server sends X-Auth-Reason. Further headers may
 * be there.
 */
const ANSWER = {
  status: 413,
  headers: expect.objectContaining({ 'x-auth-reason': 'frozen' }),
  body: '{"code":7}',
}
/**
 * Any text of at least one character will do, as the wording differs between browsers and causes.
 */
const FAILURE = { error: expect.stringMatching(/./) }
const path = addMediaFile(new Blob(['pixels'], { type: 'image/jpeg' }), 'front.jpg')

test('any status is an answer, and a DELETE carries its body', async () => {
  // The list in the query must repeat its key, and the Cyrillic letter must reach the body
  // unharmed.
  const options = { method: 'DELETE', json: { id: 'ж' }, headers: { Authorization: '' } } as const
  expect(await request({ url: '/test-server/device', query: { a: [1, 2] }, ...options })).toEqual(
    ANSWER,
  )
  expect(sent[0]).toMatchObject({ method: 'DELETE', postData: '{"id":"ж"}' })
  expect(sent[0]!.url).toMatch(/\/device\?a=1&a=2$/)
})

test.each([
  ['no answer in time', '/test-server/silent', {}],
  ['an address where nobody listens', 'http://localhost:1/', {}],
  ['a header that cannot be sent', '/test-server/a', { headers: { Authorization: 'ж' } }],
])('%s is a failure with a text', async (_, url, options) => {
  // The silent address would otherwise hold request for its default of 60 seconds. The Cyrillic
  // header fails before anything is sent, because a header value cannot hold characters above 255.
  expect(await request({ url, timeout: 200, ...options })).toEqual(FAILURE)
  expect(await uploadFile({ url, path, timeout: 200, ...options }).result).toEqual(FAILURE)
})

test('a local file goes up as a form', async () => {
  const upload = uploadFile({
    url: '/test-server/oss',
    path: `file://${path}`,
    headers: { Authorization: 'Bearer 1' },
  })
  expect(await upload.result).toEqual(ANSWER)
  expect(sent[0]!.headers.Authorization).toBe('Bearer 1')
  // The name and type in the form are those given to addMediaFile, and the blank line after them
  // parts the headers from the content.
  expect(sent[0]!.postData).toMatch(
    /name="file"; filename="front.jpg"\r\nContent-Type: image\/jpeg\r\n\r\npixels\r\n/,
  )
})

test('an upload tells how much is sent', async () => {
  const parts: number[] = []
  const large = addMediaFile(new Blob(['x'.repeat(3_000_000)]), 'large.bin')
  // This address does not match the intercepted pattern, so the browser really sends the three
  // million bytes. What is answered plays no part; the last progress must be 1, the whole file.
  await uploadFile({ url: '/', path: large, onProgress: (part) => parts.push(part) }).result
  expect(parts.at(-1)).toBe(1)
})

test('an upload can be aborted, and one of a file that is gone fails', async () => {
  const upload = uploadFile({ url: '/test-server/silent', path })
  upload.abort()
  expect(await upload.result).toEqual(FAILURE)
  // No file was added under this path, so the upload must give a failure as its result, not
  // reject.
  expect(await uploadFile({ url: '/test-server/a', path: '/media/0/a.jpg' }).result).toEqual(
    FAILURE,
  )
})

test('an upload and a download end with a line that has died, but not when they have only begun', async () => {
  // Taken before both transfers begin, so the times set below are at least as long as their real
  // age would be.
  const begun = performance.now()
  const all = [
    uploadFile({ url: '/test-server/dead/silent', path }).result,
    downloadFile({ url: '/test-server/dead/silent', name: 'contract.pdf' }),
  ]
  const onEnd = vi.fn()
  // The race settles once, so onEnd counts 0 or 1 however many transfers end; the last line of the
  // test checks that both did.
  void Promise.race(all).then(onEnd)
  // An upload that an earlier test has aborted may still be told of.
  await expect.poll(() => sent.filter(({ url }) => url.includes('/dead/'))).toHaveLength(2)
  // The clock is replaced only after both requests have arrived, so that they began by the real
  // one. At 9 seconds neither may end, at 60 seconds they must.
  const clock = vi.spyOn(performance, 'now')
  for (const [passed, ends] of [
    [9000, 0],
    [60_000, 1],
  ] as const) {
    clock.mockReturnValue(begun + passed)
    endDeadRequests()
    // A turn of the event loop lets an aborted transfer settle and reach onEnd before the count.
    await new Promise((resolve) => setTimeout(resolve))
    expect(onEnd).toHaveBeenCalledTimes(ends)
  }
  clock.mockRestore()
  expect(await Promise.all(all)).toEqual([FAILURE, FAILURE])
})

test('a download becomes a local file; an error page does not', async () => {
  const loaded = await downloadFile({ url: '/test-server/file', name: 'contract.pdf' })
  expect(loaded).toEqual({ path: expect.stringMatching(/\/contract\.pdf$/) })
  // A failure would already have stopped the test one step earlier; the condition is there to
  // narrow the type.
  expect(await (await fetch(displayUrl('path' in loaded ? loaded.path : ''))).text()).toBe(
    '{"code":7}',
  )
  // Status 413 is not ok, so downloadFile returns an error before it reads the body or adds a
  // file.
  expect(await downloadFile({ url: '/test-server/a', name: 'a.pdf' })).toEqual(FAILURE)
})

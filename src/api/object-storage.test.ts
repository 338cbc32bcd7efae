/*
 * Checks how keys and addresses of stored files become addresses that open, and how uploads
 * succeed or fail. Requests, the native upload and the toasts are mocked, while the address rules
 * and the storage functions run for real. The environment and the mocks are set up before the
 * modules are imported, and each test starts with a fixed clock and a fresh signing reply.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { RequestOptions } from './http'

/**
 * Vitest lifts `vi.mock` above the other statements, so the mocks its factories use must be
 * created in `vi.hoisted`; ordinary constants would not exist yet.
 */
const { sendRequest, uploadFile, showErrorToast, quietly } = vi.hoisted(() => {
  // The base ends with "/", yet the addresses expected below have a single slash before "common",
  // so the setting must drop it.
  vi.stubEnv('VITE_API_BASE_URL', 'https://api.velmor.example/')
  vi.stubEnv('VITE_OSS_BUCKETS', 'media,media-test')
  vi.stubEnv('VITE_OSS_PUBLIC_HOST_SUFFIX', '.objects.example')
  return {
    sendRequest: vi.fn(),
    uploadFile: vi.fn(),
    showErrorToast: vi.fn(),
    quietly: vi.fn((begin: () => unknown) => begin()),
  }
})
vi.mock('./http', () => ({ sendRequest, sendWithTokens: (send: () => unknown) => send() }))
vi.mock('./error-toast', () => ({ showErrorToast, quietly }))
vi.mock('@/platform/network/upload', () => ({ uploadFile }))

const { ossKeyFromUrl, ossProxyUrl } = await import('./object-address')
const storage = await import('./object-storage')
const { firstSourceUrl, keyToSignedUrl, resolveImageUrl, tryResolveImageUrl, uploadOssFile } =
  storage

/**
 * In seconds, as `Expires` counts them; the fake clock takes milliseconds.
 */
const NOW_S = 1_760_000_000
const BUCKET = 'https://media.objects.example'
const OTHER = 'https://partner.objects.example'
/**
 * The width of 1000 is the default in `object-storage`; both must change together.
 */
const RESIZE = 'x-oss-process=image/resize,w_1000/quality,q_80'

beforeEach(() => {
  vi.useFakeTimers({ now: NOW_S * 1000 })
  sendRequest.mockReset()
  // Plays the signing backend. It hands back anything with "://" unchanged, so that the check on
  // the signed reply meets addresses that are not http, and it refuses keys that start with
  // "lost".
  sendRequest.mockImplementation(async ({ data }: RequestOptions) => {
    const { key } = data as { key: string }
    if (key.startsWith('lost')) throw { code: 65, message: '' }
    return { key, url: key.includes('://') ? key : `https://signed.example/${key}` }
  })
})
afterEach(() => void vi.useRealTimers())

// A row without a second entry expects its address unchanged. The limit is exact: `Expires` equal
// to `NOW_S` has run out and leads to a new signature, one second more still opens.
test.each([
  // Keys, and addresses of our own that no longer open, are signed.
  ['cars/1.jpg', 'https://signed.example/cars/1.jpg'],
  [`${BUCKET}/cars/a%20b.jpg`, 'https://signed.example/cars/a b.jpg'],
  [`${BUCKET}/a.jpg?Expires=${NOW_S}&Signature=x`, 'https://signed.example/a.jpg'],
  [`${BUCKET}/a.jpg?X-Amz-Expires=3600`, 'https://signed.example/a.jpg'],
  // What still opens stays.
  [`${BUCKET}/a.jpg?Expires=${NOW_S + 1}&Signature=x`],
  [`${BUCKET}/a.jpg?OSSAccessKeyId=x`],
  [`${BUCKET}/a.jpg?x-oss-process=image/resize,w_10`],
  ['http://elsewhere.example/a.jpg?w=1'],
  // The provider's public hosts resize.
  ['http://partner.objects.example/a.jpg', `${OTHER}/a.jpg?${RESIZE}`],
  [`${OTHER}/a.jpg?v=2`, `${OTHER}/a.jpg?v=2&${RESIZE}`],
  ['http://partner.objects.example/a.jpg?x-oss-process=x', `${OTHER}/a.jpg?x-oss-process=x`],
  ['', ''],
])('the picture "%s" loads from its place', async (picture, address = picture) => {
  expect(await resolveImageUrl(picture)).toBe(address)
  // Signing costs a request, so a picture that needs none must cause none. The reset in
  // `beforeEach` makes the count start at 0 for each row.
  expect(sendRequest).toHaveBeenCalledTimes(address.startsWith('https://signed') ? 1 : 0)
})

test('a narrow picture is asked for at its width', async () => {
  expect(await resolveImageUrl(`${OTHER}/logo.png`, 128)).toContain('w_128/')
})

test('nothing but web addresses is handed out to be opened', async () => {
  for (const address of ['javascript://%0aalert(1)', 'file:///etc/passwd', 'data://x']) {
    await expect(keyToSignedUrl(address)).rejects.toMatchObject({ code: -1 })
    await expect(resolveImageUrl(address)).rejects.toMatchObject({ code: -1 })
    // The proxy takes such text as a key: it is encoded into the query, and the link still leads
    // to the API's host.
    expect(ossProxyUrl(address)).toMatch(/^https:\/\/api.velmor.example\/common\/oss\/proxy\?key=/)
  }
})

test('one lost picture or source does not cost the others, nor is the user told of it', async () => {
  expect(await Promise.all(['lost.jpg', 'a.jpg'].map((key) => tryResolveImageUrl(key)))).toEqual([
    '',
    'https://signed.example/a.jpg',
  ])
  // Nothing in this file resets `quietly`, so the count also covers the tests above; the two calls
  // are those of the two pictures.
  expect(quietly).toHaveBeenCalledTimes(2)
  // The null and the empty source are passed over without a request, the lost one is refused, and
  // "a.mp4" ends the search before "b.mp4" is tried. The first three alone give "".
  const sources = [null, { url: '' }, { url: 'lost.mp4' }, { url: 'a.mp4' }, { url: 'b.mp4' }]
  expect(await firstSourceUrl(sources)).toBe('https://signed.example/a.mp4')
  expect(await firstSourceUrl(sources.slice(0, 3))).toBe('')
})

test('keys are read from our own addresses only', () => {
  expect(ossKeyFromUrl(`${BUCKET}//dir/a%20b.jpg?Expires=1`)).toBe('dir/a b.jpg')
  // "%.j" is no valid escape, so decoding throws and the raw path is returned.
  expect(ossKeyFromUrl(`${BUCKET}/100%.jpg`)).toBe('100%.jpg')
  // The bare bucket address has no path after its host, so there is no key to read.
  for (const other of [`${OTHER}/a.jpg`, BUCKET, 'a.jpg', ''])
    expect(ossKeyFromUrl(other)).toBe(other)
})

test('a document opens through the proxy by its key', () => {
  expect(ossProxyUrl('docs/c 1.pdf')).toBe(
    'https://api.velmor.example/common/oss/proxy?key=docs%2Fc%201.pdf',
  )
  expect(ossProxyUrl('https://a.example/c.pdf')).toBe('https://a.example/c.pdf')
  expect(ossProxyUrl('')).toBe('')
})

test('an uploaded file gets its key', async () => {
  const body = JSON.stringify({ code: 0, data: { key: 'k1', bucket: 'media' } })
  // Status 500 with code 0 in the body still counts as success: the body decides.
  uploadFile.mockReturnValue({ result: Promise.resolve({ status: 500, headers: {}, body }) })
  expect(await uploadOssFile('/media/1/a.jpg')).toEqual({ key: 'k1', bucket: 'media' })
  expect(uploadFile).toHaveBeenCalledWith({
    url: 'https://api.velmor.example/common/oss/upload?lang=zh',
    path: '/media/1/a.jpg',
    headers: { Authorization: '' },
  })
})

// The rows cover a refusal by the backend, an empty body and an upload that got no answer. Only
// the first keeps the backend's own code.
test.each([
  [
    { status: 200, headers: {}, body: '{"code":7,"message":"太大"}' },
    { code: 7, message: '太大' },
  ],
  [
    { status: 200, headers: {}, body: '' },
    { code: -1, message: 'common.emptyResponse' },
  ],
  [{ error: 'upload timed out' }, { code: -1, message: '' }],
])('a failed upload tells the user once: %j', async (answer, failure) => {
  showErrorToast.mockReset()
  uploadFile.mockReturnValue({ result: Promise.resolve(answer) })
  await expect(uploadOssFile('/media/1/a.jpg')).rejects.toMatchObject(failure)
  // Comparing the whole list of calls proves both the text and that there was just one toast.
  expect(showErrorToast.mock.calls).toEqual([[failure.message]])
})

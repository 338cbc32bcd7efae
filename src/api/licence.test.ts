/*
 * Checks `recognizeLicence` against a mocked upload: the timeout it passes on, the handle it gives
 * out for aborting, and its result for a complete and for an unreadable reply.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { uploadFile } from '@/platform/network/upload'
import { recognizeLicence } from './licence'

vi.mock('@/platform/network/upload', () => ({ uploadFile: vi.fn() }))

const answerText = (body: string) =>
  vi.mocked(uploadFile).mockReturnValue({
    result: Promise.resolve({ status: 200, headers: {}, body }),
    abort: vi.fn(),
  })
const answer = (body: object) => answerText(JSON.stringify(body))

beforeEach(() => void vi.clearAllMocks())

test('a photo is sent once, and can be given up', async () => {
  answer({ code: 0, data: { fields: { model: { value: 'Han' } } } })
  const onStart = vi.fn()
  // The reply holds just the model, yet `vin` comes back with an empty candidate list, so a page
  // can read it without a check.
  expect(await recognizeLicence('/media/1/licence.jpg', onStart)).toMatchObject({
    fields: { model: { value: 'Han' } },
    vin: { candidates: [], corrected: false },
  })
  expect(uploadFile).toHaveBeenCalledWith(expect.objectContaining({ timeout: 45_000 }))
  expect(onStart).toHaveBeenCalledWith(expect.objectContaining({ abort: expect.any(Function) }))
})

test('a reply that nobody can read leaves the text to the page', async () => {
  answerText('<html>502 Bad Gateway</html>')
  // The empty message leaves the wording to the caller.
  await expect(recognizeLicence('/media/1/licence.jpg')).rejects.toMatchObject({
    code: -1,
    message: '',
  })
})

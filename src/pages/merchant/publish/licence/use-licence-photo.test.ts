/*
 * Runs the photo composable against a mocked object storage, where uploads stay pending until a
 * test settles them and deletions are only recorded. The draft shared with the form is reset
 * before each test and has to be filled before the composable is used, since what it holds counts
 * as the photo the listing had. Ending the effect scope stands for leaving the page.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { ApiError } from '@/api/api-error'
import { deleteOssObject, uploadOssFile } from '@/api/object-storage'
import {
  emptyLicencePhoto,
  licenceDraft,
  licenceSubmitValue,
  storedLicence,
} from '../licence-draft'
import { useLicencePhoto } from './use-licence-photo'

// Vitest moves this call above the imports, so the composable and the draft get the mocks too.
vi.mock('@/api/object-storage', () => ({
  uploadOssFile: vi.fn(),
  deleteOssObject: vi.fn(async () => {}),
}))

/** The page's photo, whose uploads end when the test says so. */
function setUp() {
  // In the order of their start: `uploads[0]` is the first attempt.
  const uploads: { abort: () => void; done: (key: string) => void; fail: () => void }[] = []
  vi.mocked(uploadOssFile).mockImplementation(
    (_, onStart) =>
      new Promise((resolve, reject) => {
        // Only records the call and does not reject, so an aborted upload can still arrive.
        const abort = vi.fn()
        onStart!({ abort, reply: new Promise(() => {}) })
        uploads.push({
          abort,
          done: (key) => resolve({ key, bucket: '' }),
          fail: () => reject(new ApiError(-1, '')),
        })
      }),
  )
  const page = effectScope()
  return { ...page.run(useLicencePhoto)!, uploads, leave: () => page.stop() }
}

const deleted = () => vi.mocked(deleteOssObject).mock.calls.map(([{ key }]) => key)

beforeEach(() => {
  // Forgets the recorded calls but keeps the mock's implementation.
  vi.mocked(deleteOssObject).mockClear()
  licenceDraft.value = { photo: emptyLicencePhoto() }
})

test('a photo is saved once and handed over; the one that it replaces is deleted', async () => {
  licenceDraft.value = { photo: { ...emptyLicencePhoto(), newKey: 'earlier' } }
  const photo = setUp()
  photo.take('a.jpg')
  // `take` has started the upload already, so both calls wait for that one.
  const all = [photo.save(), photo.save()]
  expect([photo.saving.value, photo.saved.value, photo.photoUrl.value]).toEqual([
    ...[true, false, 'a.jpg'],
  ])
  photo.uploads[0]!.done('key')
  await Promise.all(all)
  expect(photo.uploads).toHaveLength(1)
  expect([photo.saving.value, photo.saved.value]).toEqual([false, true])
  expect(photo.handOver()).toMatchObject({ previewUrl: 'a.jpg', newKey: 'key', cleared: false })
  photo.leave()
  // "earlier" went at the hand-over. "key" belongs to the listing by then, so leaving spares it.
  expect(deleted()).toEqual(['earlier'])
})

test('what is not wanted any more is no longer sent, and deleted when it has arrived all the same', async () => {
  const photo = setUp()
  photo.take('a.jpg')
  photo.take('b.jpg')
  expect(photo.uploads[0]!.abort).toHaveBeenCalledOnce()
  expect(photo.uploads[1]!.abort).not.toHaveBeenCalled()
  // Arrives in spite of the abort and is deleted at once, as its upload is no longer the current
  // one.
  photo.uploads[0]!.done('a')
  photo.uploads[1]!.done('b')
  await photo.save()
  await expect.poll(() => photo.saved.value).toBe(true)
  photo.leave()
  // "b" was saved but never handed over, so leaving deletes it.
  expect(deleted()).toEqual(['a', 'b'])
})

// A listing that had no photo may have got the earlier one, by a save that was never answered.
test.each([
  ['stored.jpg', undefined],
  ['', ''],
])('with the switch off no photo is kept, that of another licence included (%j)', (url, sent) => {
  licenceDraft.value = { photo: { ...storedLicence(url), newKey: 'earlier' } }
  const photo = setUp()
  photo.toggleSave(false)
  photo.take('a.jpg')
  expect(photo.uploads).toEqual([])
  expect([photo.photoUrl.value, photo.saved.value]).toEqual(['a.jpg', false])
  // With "stored.jpg" the draft stays `existing` and undefined leaves that photo alone; without it
  // the draft becomes `cleared`, which sends "".
  expect(licenceSubmitValue(photo.handOver())).toBe(sent)
  expect(deleted()).toEqual(['earlier'])
})

test('a removal counts however the page is left', () => {
  licenceDraft.value = { photo: storedLicence('stored.jpg') }
  const photo = setUp()
  photo.remove()
  // There is no hand-over here: `remove` has written the draft itself.
  photo.leave()
  expect(licenceDraft.value.photo).toMatchObject({ existing: true, cleared: true })
})

test('a failed upload can be tried again', async () => {
  const photo = setUp()
  photo.take('a.jpg')
  const first = photo.save()
  photo.uploads[0]!.fail()
  await first
  expect([photo.saveFailed.value, photo.saved.value]).toEqual([true, false])
  // The failed upload is no longer held, so this starts a second one.
  const second = photo.save()
  photo.uploads[1]!.done('key')
  await second
  expect([photo.saveFailed.value, photo.saved.value]).toEqual([false, true])
})

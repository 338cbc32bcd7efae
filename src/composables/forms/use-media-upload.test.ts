import { effectScope } from 'vue'
import { expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import { showToast } from '@/platform/device/toast'

const { chooseImages, uploadOssFile, tryResolveImageUrl } = vi.hoisted(() => ({
  chooseImages: vi.fn(),
  uploadOssFile: vi.fn(),
  tryResolveImageUrl: vi.fn(async (key: string) => `https://files.example/${key}`),
}))
vi.mock('@/utils/choose-images', () => ({
  chooseImages,
  openablePicture: async (path: string) => (path.includes('damaged') ? '' : path),
}))
vi.mock('@/api/object-storage', () => ({ uploadOssFile, tryResolveImageUrl }))
vi.mock('@/platform/device/pickers', () => ({
  fileAt: (path: string) => ({ size: path.endsWith('25mb.jpg') ? 25 * 1024 * 1024 : 0 }),
}))
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))

const { useMediaUploader } = await import('./use-media-upload')
type MediaUploadOptions<Fields> = import('./use-media-upload').MediaUploadOptions<Fields>

const MB = 1024 * 1024
const toast = vi.mocked(showToast)

/** A list into which the user picks files of these sizes; every upload waits until it is settled. */
function setUp(options: Partial<MediaUploadOptions<{ place?: number }>> = {}) {
  const uploads: { path: string; done: (key: string) => void; fail: () => void }[] = []
  const aborted: string[] = []
  uploadOssFile.mockImplementation(
    (path: string, onStart: (upload: { abort: () => void }) => void) =>
      new Promise((resolve, reject) => {
        onStart({ abort: () => aborted.push(path) })
        uploads.push({
          path,
          done: (key) => resolve({ key, bucket: '' }),
          fail: () => reject(new ApiError(-1, '')),
        })
      }),
  )
  toast.mockReset()
  chooseImages.mockReset()
  const page = effectScope()
  const list = page.run(() => useMediaUploader({ maxImages: 9, maxMegabytes: 20, ...options }))!
  const picked = (...sizes: number[]) => {
    chooseImages.mockResolvedValueOnce({
      paths: sizes.map((size, index) => `/media/${index}-${size}mb.jpg`),
      sizes: sizes.map((size) => size * MB),
    })
    return list.pickImages()
  }
  const statuses = () => list.media.value.map(({ status }) => status)
  return { ...list, uploads, aborted, picked, statuses, leave: () => page.stop() }
}

/** Lets everything go on that waits for no upload. */
const settle = () => new Promise((resolve) => setTimeout(resolve))

test('images are uploaded one after another and shown from the device until then', async () => {
  const list = setUp()
  const all = list.picked(1, 2)
  await settle()
  expect(list.media.value[0]).toEqual({
    id: 1,
    localPath: '/media/0-1mb.jpg',
    url: '/media/0-1mb.jpg',
    key: '',
    status: 'uploading',
  })
  expect(list.uploads).toHaveLength(1)

  list.uploads[0]!.done('k1')
  await expect.poll(() => list.uploads).toHaveLength(2)
  expect(list.statuses()).toEqual(['done', 'uploading'])
  expect([list.uploading.value, list.keys()]).toEqual([true, ['k1']])

  tryResolveImageUrl.mockResolvedValueOnce('')
  list.uploads[1]!.done('k2')
  await all
  expect(list.media.value.map(({ url }) => url)).toEqual([
    'https://files.example/k1',
    '/media/1-2mb.jpg',
  ])
  expect([list.uploading.value, list.keys()]).toEqual([false, ['k1', 'k2']])
})

test('a failed image can be tried again', async () => {
  const list = setUp()
  const all = list.picked(1)
  await settle()
  list.uploads[0]!.fail()
  await all
  expect([list.failed.value, list.keys()]).toEqual([true, []])

  const retry = list.retryRow(1)
  expect(list.statuses()).toEqual(['uploading'])
  list.uploads[1]!.done('k')
  await retry
  expect([list.failed.value, list.keys()]).toEqual([false, ['k']])

  void list.retryRow(1)
  expect([list.media.value[0]!.url, list.keys()]).toEqual(['/media/0-1mb.jpg', []])
})

test('images that are too large are named, and those without room left out', async () => {
  const list = setUp({ maxImages: 3 })
  void list.picked(25, 20, 1)
  await settle()
  expect(toast).toHaveBeenCalledTimes(1)
  expect(list.media.value).toHaveLength(2)

  void list.picked(1, 2, 25)
  await settle()
  expect(toast).toHaveBeenCalledTimes(1)
  expect(list.media.value).toHaveLength(3)
  expect(list.canAdd.value).toBe(false)
})

test('of photos that are made smaller the limit is for what is left', async () => {
  const list = setUp({ prepare: async (path) => path.replace('30mb', 'small') })
  void list.picked(25, 30)
  await settle()
  expect(toast).toHaveBeenCalledOnce()
  expect(list.uploads.map(({ path }) => path)).toEqual(['/media/1-small.jpg'])
})

test('the picker is asked for no more than there is room for', async () => {
  const list = setUp()
  chooseImages.mockResolvedValue({ paths: [], sizes: [] })
  list.prefill(Array.from({ length: 7 }, (_, index) => ({ url: '', key: `k${index}` })))
  for (const requested of [0, 1, 5]) await list.pickImages(requested)
  expect(chooseImages.mock.calls.map(([{ count }]) => count)).toEqual([2, 1, 2])
  list.prefill(Array.from({ length: 9 }, () => ({ url: '', key: 'k' })))
  await list.pickImages()
  expect(chooseImages).toHaveBeenCalledTimes(3)
})

test('a removed image ends its upload and lets the next one begin; one that waits is not uploaded', async () => {
  const list = setUp()
  const all = list.picked(1, 2, 3, 4)
  await settle()
  list.removeRow(2)
  list.removeRow(1)
  await settle()
  expect(list.aborted).toEqual(['/media/0-1mb.jpg'])
  expect(list.uploads.map(({ path }) => path)).toEqual(['/media/0-1mb.jpg', '/media/2-3mb.jpg'])

  // Nor may the address of a stored picture keep the others waiting.
  tryResolveImageUrl.mockReturnValueOnce(new Promise(() => {}))
  list.uploads[1]!.done('k3')
  await settle()
  list.removeRow(3)
  await settle()
  list.uploads[2]!.done('k4')
  await all
  expect(list.keys()).toEqual(['k4'])
})

test('who leaves the page ends its uploads, those that have not begun included', async () => {
  const { picked, uploads, aborted, leave } = setUp()
  const all = picked(1, 2)
  await settle()
  leave()
  await all
  expect(aborted).toEqual(['/media/0-1mb.jpg'])
  expect(uploads).toHaveLength(1)
})

test('stored images take the place of the list', async () => {
  const list = setUp()
  void list.picked(1)
  await settle()
  list.prefill([{ url: 'https://files.example/a', key: 'a' }])
  expect(list.media.value).toMatchObject([{ id: 2, localPath: '', key: 'a', status: 'done' }])
  await list.retryRow(2)
  expect(list.statuses()).toEqual(['done'])
  list.clearRows()
  expect(list.media.value).toEqual([])
})

test('rows can have fields of their own, and files be prepared before they are uploaded', async () => {
  const list = setUp({
    maxImages: 2,
    fullText: 'merchantPublish.imageLimit',
    prepare: async (path) => `${path}.small`,
    fields: (place) => ({ place }),
  })
  list.prefill([{ url: '', key: 'a', place: 7 }])
  void list.picked(1, 1)
  await settle()
  expect(list.uploads.map(({ path }) => path)).toEqual(['/media/0-1mb.jpg.small'])
  list.uploads[0]!.done('b')
  await expect.poll(() => list.keys()).toEqual(['a', 'b'])
  expect(list.media.value.map(({ place }) => place)).toEqual([7, 1])
  expect(toast).toHaveBeenCalledOnce()
})

test('a damaged picture goes again before anything is uploaded', async () => {
  const { media, uploads, pickImages } = setUp({ drawable: true })
  const paths = ['/a.jpg', '/damaged.jpg', '/b.jpg']
  chooseImages.mockResolvedValueOnce({ paths, sizes: [0, 0, 0] })
  void pickImages()
  await settle()
  expect(media.value.map(({ localPath }) => localPath)).toEqual(['/a.jpg', '/b.jpg'])
  expect(uploads.map(({ path }) => path)).toEqual(['/a.jpg'])
})

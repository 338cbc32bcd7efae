/*
 * Runs the after-sale form inside a bare effect scope, with toasts, picture choice, upload, the
 * order calls and leaving the page replaced by mocks. One test fills the picture list past its
 * limit and takes a picture out. The other submits three times: without a text, with an upload
 * that fails, and with success.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { ApiError } from '@/api/api-error'
import { uploadOssFile } from '@/api/object-storage'
import { showToast } from '@/platform/device/toast'
import { chooseImages } from '@/utils/choose-images'
import { useAftersale } from './use-aftersale'

/**
 * Needs no hoisting: its mock factory reads it when useLeavePage is called, and by then this line
 * has run.
 */
const leavePage = vi.fn()
const { openDispute } = vi.hoisted(() => ({ openDispute: vi.fn() }))
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn(), hideToast: vi.fn() }))
vi.mock('@/utils/choose-images', () => ({ chooseImages: vi.fn() }))
vi.mock('@/composables/app-log/breadcrumbs', () => ({ recordBreadcrumb: vi.fn() }))
vi.mock('@/composables/actions/use-leave-page', () => ({ useLeavePage: () => leavePage }))
vi.mock('@/api/object-storage', () => ({ uploadOssFile: vi.fn() }))
vi.mock('@/api/orders', () => ({ openOrderDispute: () => openDispute, fetchBuyerOrder: vi.fn() }))

beforeEach(() => {
  vi.clearAllMocks()
  // The default upload turns "/a" into "key/a"; a test puts its own answers before it with the
  // "Once" variants.
  vi.mocked(uploadOssFile).mockImplementation(async (path) => ({ key: `key${path}`, bucket: '' }))
})

const start = () => effectScope().run(() => useAftersale(7))!
const pick = (...paths: string[]) =>
  vi.mocked(chooseImages).mockResolvedValueOnce({ paths, sizes: [] })

test('there is room for five pictures, and one that is taken out makes room again', async () => {
  const { images, canAddImage, addImages, removeImage } = start()
  pick('/a', '/b', '/c')
  await addImages()
  // The browser may hand over more than was asked for.
  pick('/d', '/e', '/f')
  await addImages()
  // Three of five places are taken after the first choice, so the second asks for 2, and "/f" is
  // dropped although it was handed over.
  expect(vi.mocked(chooseImages).mock.calls).toEqual([
    [{ count: 5, drawable: true }],
    [{ count: 2, drawable: true }],
  ])
  expect([images.value.length, canAddImage.value]).toEqual([5, false])
  removeImage(0)
  expect([images.value[0]!.path, canAddImage.value]).toEqual(['/b', true])
})

test('after a failure only what is missing is sent again', async () => {
  const { desc, addImages, submit } = start()
  pick('/a', '/b')
  await addImages()
  // The description is still empty, so this try must end before any upload.
  await submit()
  expect(uploadOssFile).not.toHaveBeenCalled()

  desc.value = ' A scratch '
  // "/a" gets its key and "/b" fails; the third try falls back to the default upload.
  vi.mocked(uploadOssFile)
    .mockResolvedValueOnce({ key: 'key/a', bucket: '' })
    .mockRejectedValueOnce(new ApiError(-1, ''))
  await submit()
  expect(openDispute).not.toHaveBeenCalled()
  expect(leavePage).not.toHaveBeenCalled()

  await submit()
  // "/a" went up once, as its key was kept from the second try; "/b" went up twice.
  expect(vi.mocked(uploadOssFile).mock.calls).toEqual([['/a'], ['/b'], ['/b']])
  const imageKeys = ['key/a', 'key/b']
  expect(openDispute).toHaveBeenCalledWith(7, { description: 'A scratch', imageKeys })
  expect(showToast).toHaveBeenCalled()
  expect(leavePage).toHaveBeenCalledOnce()
})

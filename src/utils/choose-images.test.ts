/*
 * Runs `chooseImages` against a picker, a picture converter and a toast that are all mocked. The
 * tests share these mocks, so the calls that one test leaves behind are still counted in the next.
 */
import { expect, test, vi } from 'vitest'
import { showToast } from '@/platform/device/toast'
import { chooseImages } from './choose-images'

/**
 * Each size is the file's index, so sizes of 0 and 2 show that the middle file went together with
 * its path.
 */
const files = ['a.jpg', 'damaged.jpg', 'b.heic'].map((path, index) => ({ path, size: index }))
/**
 * Vitest moves `vi.mock` above the imports, so the mock its factory uses must be hoisted too.
 */
const pickImages = vi.hoisted(() => vi.fn())
vi.mock('@/platform/device/pickers', () => ({ pickImages }))
vi.mock('@/platform/device/pictures', () => ({
  commonPicture: async (path: string) =>
    path.startsWith('damaged') ? '' : path.replace('heic', 'jpg'),
}))
vi.mock('@/platform/device/toast', () => ({ showToast: vi.fn() }))

test('what cannot be drawn is refused where that is asked for', async () => {
  pickImages.mockResolvedValue({ files, error: '' })
  const every = { paths: ['a.jpg', 'damaged.jpg', 'b.heic'], sizes: [0, 1, 2] }
  expect(await chooseImages({ count: 3 })).toEqual(every)
  expect(showToast).not.toHaveBeenCalled()

  const drawable = { paths: ['a.jpg', 'b.jpg'], sizes: [0, 2] }
  expect(await chooseImages({ count: 3, drawable: true })).toEqual(drawable)
  expect(showToast).toHaveBeenCalledWith('common.errImageUnreadable')
})

test('a file of another kind is no picture, and the user is told', async () => {
  // Drops the toast of the test before, which would make two calls here.
  vi.mocked(showToast).mockClear()
  pickImages.mockResolvedValue({ files: [], error: 'files of another kind' })
  expect(await chooseImages({ count: 1 })).toEqual({ paths: [], sizes: [] })
  expect(showToast).toHaveBeenCalledOnce()
})

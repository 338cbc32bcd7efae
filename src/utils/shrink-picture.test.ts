import { beforeEach, expect, test, vi } from 'vitest'
import { compressPicture, pictureSize } from '@/platform/device/pictures'
import { shrinkPicture } from './shrink-picture'

vi.mock('@/platform/device/pictures', () => ({ pictureSize: vi.fn(), compressPicture: vi.fn() }))

const shrink = (size?: { width: number; height: number }) => {
  vi.mocked(pictureSize).mockResolvedValue(size)
  return shrinkPicture('photo.jpg', 2048, 82)
}

beforeEach(() => void vi.mocked(compressPicture).mockReset().mockResolvedValue('small.jpg'))

test('a large picture is drawn smaller', async () => {
  expect(await shrink({ width: 3000, height: 4000 })).toBe('small.jpg')
  expect(compressPicture).toHaveBeenCalledWith({
    ...{ path: 'photo.jpg', quality: 82, width: 1536, height: 2048 },
  })
})

test('a small one, and one that cannot be read or drawn, stays as it is', async () => {
  expect(await shrink({ width: 2048, height: 1000 })).toBe('photo.jpg')
  expect(await shrink()).toBe('photo.jpg')
  vi.mocked(compressPicture).mockResolvedValue('')
  expect(await shrink({ width: 3000, height: 4000 })).toBe('photo.jpg')
})

/*
 * Checks how gallery items become the items of the full-screen preview, and what the mounted
 * preview then shows: the position it opens at, and a message when a video fails to load.
 */
import { expect, test } from 'vitest'
import { translate } from '@/locale/locale'
import { mount } from '@/testing/mount'
import { imageUrlsToMediaItems } from '../media-gallery/gallery-items'
import MediaPreview from './media-preview.vue'
import { useMediaPreview } from './use-media-preview'

// `start` counts from 0, so 1 shows as "2 / 3"; one past the end lands on the last item, and a
// single item has no counter.
test.each([
  { count: 3, start: 7, shows: '3 / 3' },
  { count: 3, start: 1, shows: '2 / 3' },
  { count: 1, start: 4, shows: '' },
])('of $count items, $start opens at "$shows"', async ({ count, start, shows }) => {
  const { open, preview } = useMediaPreview(() =>
    imageUrlsToMediaItems(Array(count).fill('/photo.jpg')),
  )
  open(start)
  const { host } = mount(MediaPreview, preview)
  await expect.poll(() => host.querySelector('[role=dialog]')?.textContent?.trim()).toBe(shows)
})

test('what cannot be played in its place is shown as a picture', () => {
  // `playable` stays false from the picture builder, so the first item loses its `videoUrl`
  // although its kind is video.
  const item = { ...imageUrlsToMediaItems(['/poster.jpg'])[0]!, kind: 'video' as const }
  const items = [
    { ...item, videoUrl: '/clip.mp4' },
    { ...item, videoUrl: '/clip.mp4', playable: true },
  ]
  const { preview } = useMediaPreview(() => items)
  expect(preview.items.map(({ videoUrl }) => videoUrl)).toEqual(['', '/clip.mp4'])
})

test('a video that cannot be played says so', async () => {
  const items = [{ kind: 'video', url: '', videoUrl: '/none.mp4' }]
  mount(MediaPreview, { show: true, items })
  await expect.poll(() => document.body.textContent).toContain(translate('common.networkError'))
})

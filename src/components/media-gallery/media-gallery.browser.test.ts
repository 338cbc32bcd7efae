/*
 * Drives the mounted gallery with clicks, swipes and keys in a real browser, and reads the result
 * from the DOM. The first test is one long sequence: each step starts from the slide that the step
 * before it left current. The second mounts galleries that have nothing to page through.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { dragFinger, mount } from '@/testing/mount'
import { imageUrlsToMediaItems, type GalleryItem } from './gallery-items'
import MediaGallery from './media-gallery.vue'

const picture = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="3" height="2"/>'
const clip: GalleryItem = {
  ...{ kind: 'video', url: picture, title: 'Test drive', durationText: '0:42' },
  ...{ playable: true, videoUrl: '/clip.mp4' },
}

function showGallery(items: readonly GalleryItem[], emptyText = '') {
  const { host } = mount(MediaGallery, { items, emptyText, immersive: true })
  return { host, video: () => host.querySelector('video') }
}

/**
 * Takes the last match, as more than one button may carry the name.
 */
const thumb = (name: string) => page.getByRole('button', { name }).last()

test('a video plays in its place until another item is chosen, a picture opens over the screen', async () => {
  const items = [clip, ...imageUrlsToMediaItems([picture, picture])]
  const { host, video } = showGallery(items)
  const play = () => userEvent.click(page.getByRole('button', { name: 'Test drive' }))
  await play()
  expect(video()!.getAttribute('src')).toContain('/clip.mp4')
  // The title shows only while the video is not playing.
  expect(host.textContent).not.toContain('Test drive')

  // A swipe of 300 px to the left goes from item 1 to item 2, and that alone must remove the video
  // element.
  await dragFinger([350, 60], [50, 60])
  await expect.poll(video).toBeNull()
  expect(host.textContent).toContain('2/3')
  await userEvent.click(host.querySelector('.media-gallery__slide[tabindex="0"]')!)
  const preview = page.getByRole('dialog')
  await expect.element(preview).toHaveTextContent('2 / 3')
  await userEvent.keyboard('{Escape}')
  await expect.element(preview).not.toBeInTheDocument()

  // Back on the video, choosing the item that is already current must end playback too.
  await userEvent.click(thumb('1 / 3'))
  await play()
  await userEvent.click(thumb('1 / 3'))
  expect(video()).toBeNull()
})

test('one picture needs neither counter nor strip; none shows why, or nothing at all', () => {
  expect(showGallery(imageUrlsToMediaItems([picture])).host.textContent).toBe('')
  expect(showGallery([], 'No photos yet').host.textContent).toContain('No photos yet')
  expect(showGallery([]).host.childElementCount).toBe(0)
})

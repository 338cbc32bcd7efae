/*
 * Drives the image viewer in a browser with fingers, clicks and keys, and reads the result from
 * the page and from the events. The helper plays the owner: its button sets `show`, the viewer's
 * "update:show" writes back to it, and each event lands in one list. The tests can therefore check
 * the order of events as well as their number. The double tap test mounts the viewer itself, since
 * there the owner must not obey.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { h, nextTick, ref } from 'vue'
import { doubleTap, dragFinger, mount, wait } from '@/testing/mount'
import UImagePreview from './u-image-preview.vue'

/**
 * Milliseconds from the end of a swipe until its events are read and the next tap is made.
 */
const SETTLED = 450
const images = ['red', 'green', 'blue'].map(
  (colour) =>
    `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="60" height="40"><rect width="60" height="40" fill="${colour}"/></svg>`,
)

/** A button that opens the preview, and what the preview told. */
async function openPreview(props: object = {}) {
  // One entry per event in the order of arrival, so a stray or repeated event fails the comparison
  // too.
  const told: string[] = []
  const show = ref(false)
  const { host } = mount(() => [
    h('button', { onClick: () => (show.value = true) }, 'open'),
    h(UImagePreview, {
      ...{ images, fade: false, ...props },
      show: show.value,
      'onUpdate:show': (value: boolean) => (show.value = value),
      onOpen: () => told.push('open'),
      onClose: () => told.push('close'),
      onChange: ({ index }) => told.push(`change ${index}`),
      onClick: ({ index }) => told.push(`click ${index}`),
    }),
  ])
  await userEvent.click(page.getByRole('button', { name: 'open' }))
  await wait(50)
  // Looks the dialog up anew at each call, since it leaves the page on closing; polling it for
  // null is how the tests see the end.
  const viewer = () => host.querySelector('[role=dialog]')
  return { told, viewer }
}

test('a finger leads around, and a tap closes; the end of a swipe is no tap', async () => {
  const { told, viewer } = await openPreview({ startPosition: 2 })
  expect(viewer()!.textContent).toContain('3 / 3')
  // The finger moves 300 px to the left from the last picture; the position after index 2 wraps
  // around to 0.
  await dragFinger([350, 400], [50, 400])
  await wait(SETTLED)
  expect(told).toEqual(['open', 'change 0'])
  await userEvent.click(viewer()!, { position: { x: 195, y: 422 } })
  await expect.poll(viewer).toBeNull()
  // The tap is told before the closing: "close" is emitted only once the owner has set `show` to
  // false.
  expect(told.slice(2)).toEqual(['click 0', 'close'])
})

test('a double tap on what opens it leaves it open', async () => {
  const show = ref(false)
  const close = vi.fn()
  // The spy records the wish to close but leaves `show` true, so the viewer stays and its calls
  // can be counted.
  const { host } = mount(() => [
    h('button', { onClick: () => (show.value = true) }, 'open'),
    h(UImagePreview, { images, fade: false, show: show.value, 'onUpdate:show': close }),
  ])
  await doubleTap(host.querySelector('button')!)
  expect(close).not.toHaveBeenCalled()
  await userEvent.click(host.querySelector('.zoomable-picture')!)
  await expect.poll(() => close.mock.calls).toHaveLength(1)
})

test('the keys lead on and out, back to where the focus was', async () => {
  const { told, viewer } = await openPreview({ loop: false })
  await userEvent.keyboard('{ArrowLeft}{ArrowRight}{ArrowRight}{ArrowRight}')
  // Four keys give two changes: without a loop, the first left arrow stays at 0 and the third
  // right arrow at 2, and a step that lands on the current index is not told.
  expect(told).toEqual(['open', 'change 1', 'change 2'])
  await userEvent.keyboard('{Escape}')
  await expect.poll(viewer).toBeNull()
  expect(document.activeElement?.textContent).toBe('open')
})

// With a loop, a start past the end shows the first picture and one before the beginning the last;
// without it, the start stops at the last one.
test.each([
  { startPosition: 9, loop: true, shows: '1 / 3' },
  { startPosition: 9, loop: false, shows: '3 / 3' },
  { startPosition: -1, loop: true, shows: '3 / 3' },
])('starts at $startPosition, loop $loop: $shows', async ({ shows, ...props }) => {
  const { viewer } = await openPreview(props)
  expect(viewer()!.textContent).toContain(shows)
})

test('a video plays in its place and stays open when tapped; an arrow leads out', async () => {
  // Items that are not empty replace the images, so this video is the only entry, at index 0. It
  // needs both the kind and a `videoUrl` to count as a video.
  const items = [{ kind: 'video', url: images[0]!, videoUrl: '/clip.mp4' }]
  const { told, viewer } = await openPreview({ items, closeable: false })
  await userEvent.click(viewer()!, { position: { x: 195, y: 300 } })
  await nextTick()
  expect(told).toEqual(['open', 'click 0'])
  expect(viewer()!.querySelector('video')!.autoplay).toBe(true)
  await userEvent.click(viewer()!.querySelector('button')!)
  await expect.poll(viewer).toBeNull()
})

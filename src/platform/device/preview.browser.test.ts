/*
 * Drives the picture preview with touch and mouse gestures and reads the outcome from the page:
 * the page count, the image's width and whether a dialog is there. The first test is one chain of
 * gestures on one open preview, so each step starts from the state that the last one left.
 */
import { afterEach, expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { dragFinger, dragMouse, send, wait } from '../elements/testing'
import { closeTopLayer } from '../pages/layers'
import { startTouch } from '../touch'
import { previewPictures } from './preview'

const picture = (colour: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="400" height="300"><rect width="400" height="300" fill="${colour}"/></svg>`,
  )}`

startTouch()

afterEach(() => {
  // Goes on until no layer is left, as the test below expects a page without a dialog.
  while (closeTopLayer());
})

test('the preview turns by finger, grows by double tap and two fingers, and closes by tap', async () => {
  previewPictures([picture('red'), picture('green'), picture('blue')], 1)
  const dialog = page.getByRole('dialog')
  await expect.element(dialog).toHaveTextContent('2 / 3')
  await wait(300)

  await dragFinger([300, 400], [60, 400])
  await expect.element(dialog).toHaveTextContent('3 / 3')
  await wait(400)

  const area = document.querySelectorAll('.zoomable-picture')[2]!
  const image = area.querySelector('img')!
  const centre = { x: 195, y: 422 }
  await userEvent.dblClick(area, { position: centre })
  await expect.poll(() => image.clientWidth).toBe(390 * 2.5)
  // Enlarged, it moves under the finger in place of the next one.
  await dragFinger([100, 400], [200, 400])
  await expect.element(dialog).toHaveTextContent('3 / 3')
  await wait(300)
  // Enlarged, the picture is 390 * 2.5 = 975 px wide, so there is room to scroll on: 100 px to the
  // left lead from 200 to 300.
  area.scrollLeft = 200
  await dragMouse([200, 400], [100, 400])
  expect(area.scrollLeft).toBe(300)
  await userEvent.dblClick(area, { position: centre })
  await expect.poll(() => image.clientWidth).toBe(390)

  // Each finger goes from 60 to 120 px off the centre, which doubles their distance; the check
  // asks for 1.5 times.
  await pinch(area, 60, 120)
  await expect.poll(() => image.clientWidth).toBeGreaterThan(390 * 1.5)

  await userEvent.click(area, { position: centre })
  await expect.poll(() => document.querySelector('dialog')).toBeNull()
})

async function pinch(area: Element, from: number, to: number) {
  // The test runs in a frame, but touch points count from the outer page: they are scaled as the
  // frame is shown, then shifted by its corner.
  const frame = window.frameElement!.getBoundingClientRect()
  const scale = frame.width / window.innerWidth
  const { left, top } = area.getBoundingClientRect()
  const fingers = (distance: number) =>
    [-distance, distance].map((x, id) => ({
      id,
      x: frame.left + (left + 195 + x) * scale,
      y: frame.top + (top + 422) * scale,
    }))
  await send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: fingers(from) })
  for (let step = 1; step <= 5; step++) {
    const touchPoints = fingers(from + ((to - from) * step) / 5)
    await send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints })
  }
  await send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('nothing opens without pictures', () => {
  previewPictures([])
  // No picture has the index 4, so the call returns before it opens a layer.
  previewPictures([picture('red')], 4)
  expect(document.querySelector('dialog')).toBeNull()
})

/*
 * Drags, turns and taps the small window of a call in a real browser, reading its place from the
 * page.
 */
import { expect, onTestFinished, test } from 'vitest'
import { page } from 'vitest/browser'
import { dragFinger } from '@/testing/mount'
import { velmorTrtcMiniHide, velmorTrtcMiniShow, velmorTrtcMiniTapped } from './velmor-trtc-mini'

test('the small window goes where a finger moves it, stays in sight, keeps its edge in a turn of the phone, and is tapped only by a tap', async () => {
  const place = { x: 290, y: 125, w: 84, h: 84 }
  const texts = { durationText: '00:05', peerName: '', peerChar: '', label: 'Return to call' }
  velmorTrtcMiniShow({ kind: 'audio', ...place, ...texts })
  onTestFinished(velmorTrtcMiniHide)
  const window = page.getByRole('button', { name: 'Return to call' })
  const at = () => {
    const { x, y } = window.element().getBoundingClientRect()
    return [x, y]
  }
  await dragFinger([300, 150], [200, 400])
  // The finger holds it 10 px right of and 25 px below its corner: 200 - 10 and 400 - 25.
  expect(at()).toEqual([190, 375])
  await dragFinger([200, 400], [380, 840])
  // Following the finger would give 370 and 815; the window stops 8 px before the edges, at 298
  // and 752.
  expect(at()).toEqual([390 - 84 - 8, 844 - 84 - 8])
  await page.viewport(844, 390)
  await expect.poll(at).toEqual([844 - 84 - 8, 390 - 84 - 8])
  await page.viewport(390, 844)
  // Sideways it returns to the right edge; the height of 298 still fits and stays.
  await expect.poll(at).toEqual([390 - 84 - 8, 390 - 84 - 8])
  expect(velmorTrtcMiniTapped()).toBe(false)
  await window.click()
  expect(velmorTrtcMiniTapped()).toBe(true)
})

/*
 * Measures real elements by id, one of them absent.
 */
import { expect, test, vi } from 'vitest'
import { h } from 'vue'
import { mount, wait } from '@/testing/mount'
import { nextElementId, queryRects, zeroRect } from './element-rects'

test('gives one rectangle an id, in their order, and zeros for what is not there', async () => {
  const [first, missing, last] = ['a', 'b', 'c'].map(nextElementId) as [string, string, string]
  // Rendered in the opposite order of the query: the 20 px of the upper element give the lower one
  // its top of 20, so results in page order would fail.
  mount(() => [
    h('div', { id: last, style: 'height: 20px' }),
    h('div', { id: first, style: 'height: 10px' }),
  ])
  const callback = vi.fn()
  queryRects([first, missing, last], callback)
  await wait(0)
  const [rects] = callback.mock.calls[0]!
  expect(rects[0]).toMatchObject({ top: 20, height: 10, width: window.innerWidth })
  expect(rects[1]).toEqual(zeroRect())
  expect(rects[2]).toMatchObject({ top: 0, height: 20 })
})

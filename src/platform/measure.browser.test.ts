/*
 * Runs measureElements and observeSize on real elements that Vue draws in a browser. Each test
 * shows boxes, changes a ref that sets a width, and compares the rectangles handed to the
 * callback.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { clearScreen, show, wait } from './elements/testing'
import { measureElements, observeSize, type ElementRect } from './measure'

afterEach(clearScreen)

const box = (id: string, width: number) =>
  h('div', {
    id,
    style: `position: absolute; left: 10px; top: 20px; width: ${width}px; height: 5px`,
  })

test('measures what is drawn after pending changes, with zeros for what is not there', async () => {
  const width = ref(30)
  show(() => h('div', [box('a', width.value), box('c', 7)]))
  width.value = 40
  const answer = await new Promise<ElementRect[]>((resolve) =>
    measureElements(['a', 'b', 'c'], resolve),
  )
  // A right edge of 50 is 10 + 40, so the new width was drawn before measuring; with the old one
  // it would be 40. The missing b keeps its place in the list.
  expect(answer.map((rect) => [rect.left, rect.top, rect.right, rect.width, rect.height])).toEqual([
    [10, 20, 50, 40, 5],
    [0, 0, 0, 0, 0],
    [10, 20, 17, 7, 5],
  ])
})

test('reports a size once at first, even none, and then each change until it is stopped', async () => {
  const width = ref(0)
  show(() => h('div', [h('div', { id: 'a', style: { width: `${width.value}px` } })]))
  const report = vi.fn((rect: ElementRect) => rect.width)
  const stop = observeSize(document.getElementById('a')!, report)
  await wait(50)
  width.value = 30
  await wait(50)
  stop()
  // This change comes after stop, so a third result of 50 would mean that the observer still
  // reports.
  width.value = 50
  await nextTick()
  await wait(50)
  expect(report.mock.results.map(({ value }) => value)).toEqual([0, 30])
})

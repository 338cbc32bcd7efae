/*
 * Stands in for a soft keyboard by replacing window.visualViewport with an event target whose
 * height the tests shrink, then checks the heights that PInput reports in its events and what
 * keyboardHeight returns.
 */
import { afterEach, expect, test } from 'vitest'
import { h } from 'vue'
import PInput from './elements/p-input.vue'
import { clearScreen, show } from './elements/testing'
import { hideKeyboard, keyboardHeight } from './keyboard'

const view = Object.getOwnPropertyDescriptor(window, 'visualViewport')!

afterEach(() => {
  clearScreen()
  Object.defineProperty(window, 'visualViewport', view)
})

/** A window of which a soft keyboard can cover a part: the test's browser has none. */
function standIn() {
  const full = document.documentElement.clientHeight
  const viewport = Object.assign(new EventTarget(), { height: full, scale: 1, offsetTop: 0 })
  // It must be configurable, or the cleanup could not put the saved descriptor back.
  Object.defineProperty(window, 'visualViewport', { value: viewport, configurable: true })
  return (covered: number, scale = 1) => {
    // Zooming shrinks the visual viewport as well: at scale 2 with 300 covered it is (full - 300)
    // / 2 high, so height times scale still gives the uncovered part.
    Object.assign(viewport, { height: (full - covered) / scale, scale })
    viewport.dispatchEvent(new Event('resize'))
  }
}

test('a field tells how high the keyboard is, up to its going down after the focus', () => {
  const cover = standIn()
  const heights: number[] = []
  const note = ({ detail }: { detail: { height: number } }) => heights.push(detail.height)
  const draw = () => h(PInput, { onFocus: note, onKeyboardheightchange: note })
  const field = show(draw).querySelector('input')!

  field.focus()
  cover(300)
  cover(300, 2)
  cover(346)
  hideKeyboard()
  expect(document.activeElement).not.toBe(field)
  cover(0)
  cover(300)
  // The 0 in front comes with the focus. The zoomed 300 repeats the height before it and adds
  // nothing, nor does the last 300, when no field has the focus.
  expect(heights).toEqual([0, 300, 346, 0])
})

test('neither a bar of the browser nor a covered window without a field counts', () => {
  const cover = standIn()
  const field = show(() => h(PInput)).querySelector('input')!
  cover(300)
  expect(keyboardHeight()).toBe(0)
  field.focus()
  cover(56)
  expect(keyboardHeight()).toBe(0)
})

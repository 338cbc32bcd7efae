/*
 * Drags with a mouse and with a finger in a real browser, and checks what touches, clicks,
 * selection, scrolling and menus come of it. startTouch runs once for all tests, while the screen
 * and the selection are cleared after each, since a leftover selection would upset the next check.
 */
import { afterEach, expect, test } from 'vitest'
import { h } from 'vue'
import PScroll from './elements/p-scroll.vue'
import { clearScreen, dragFinger, dragMouse, show } from './elements/testing'
import { startTouch } from './touch'

startTouch()
afterEach(() => {
  clearScreen()
  getSelection()!.removeAllRanges()
})

/** A control that notes its touches, with text that could be selected. */
function showControl({ cancels = false, ...attributes }: Record<string, unknown> = {}) {
  const events: string[] = []
  const note = (event: TouchEvent) => {
    const { clientX, clientY, pageX } = event.changedTouches[0]!
    // The last number counts the touches still down: it is 0 at the end, when the lifted one is
    // found only in changedTouches.
    events.push(`${event.type} ${clientX} ${clientY} ${pageX} ${event.touches.length}`)
    if (cancels && event.type === 'touchmove') event.preventDefault()
  }
  show(() =>
    h(
      'div',
      {
        style: 'height: 300px; font-size: 40px',
        onTouchstart: note,
        onTouchmove: note,
        onTouchend: note,
        onTouchcancel: note,
        onClick: () => events.push('click'),
        ...attributes,
      },
      'Some text that one can select',
    ),
  )
  return events
}

test.each([
  ['mouse', dragMouse],
  ['finger', dragFinger],
])('a %s gives one touch, which follows it', async (_, drag) => {
  const events = showControl({ cancels: true })
  // Two steps over 200 px across and 10 px down give moves at 150, 25 and at 250, 30.
  await drag([50, 20], [250, 30], { steps: 2 })
  expect(events).toEqual([
    'touchstart 50 20 50 1',
    'touchmove 150 25 150 1',
    'touchmove 250 30 250 1',
    'touchend 250 30 250 0',
  ])
  expect(getSelection()!.toString()).toBe('')
})

test('a mouse taps where it stays, and selects text that no control handles', async () => {
  const events = showControl()
  // Moving by 3 px still counts as staying in place, so a click follows.
  await dragMouse([50, 20], [53, 20], { steps: 1 })
  expect(events.at(-1)).toBe('click')
  await dragMouse([50, 20], [250, 25])
  // A click would be noted after the touchend, so ending on touchend shows that the drag was not
  // taken for a tap.
  expect(events.at(-1)).toMatch('touchend')
  expect(getSelection()!.toString()).not.toBe('')
})

test('a mouse drags a strip as a finger does', async () => {
  show(() =>
    h(PScroll, { sideways: true, style: 'height: 100px' }, () =>
      h('div', { style: 'width: 1000px; height: 100px' }, 'Strip'),
    ),
  )
  await dragMouse([300, 50], [100, 50])
  // Dragging 200 px to the left scrolls the strip by the same 200 px, well within the room its
  // 1000 px width is meant to give.
  expect(document.querySelector('.p-scroll')!.scrollLeft).toBe(200)
})

test.each([
  {
    who: 'a control that answers it',
    attributes: { 'data-long-press': '' },
    pointerType: 'touch',
    opens: false,
  },
  { who: 'anything else', attributes: {}, pointerType: 'touch', opens: true },
  { who: 'the mouse', attributes: { 'data-long-press': '' }, pointerType: 'mouse', opens: true },
])('on a long press the menu of $who opens: $opens', ({ attributes, pointerType, opens }) => {
  showControl(attributes)
  const menu = new PointerEvent('contextmenu', { pointerType, bubbles: true, cancelable: true })
  // dispatchEvent returns false once a listener has prevented the default of a cancelable event,
  // so its result tells whether the browser's menu would open.
  expect(document.elementFromPoint(50, 20)!.dispatchEvent(menu)).toBe(opens)
})

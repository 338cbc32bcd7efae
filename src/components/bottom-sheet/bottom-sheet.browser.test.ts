/*
 * Checks the bottom sheet in a browser: the timing of its way in and out, the touches that close
 * it, and how it goes with the keyboard. The timing test runs on fake timers and reads the panel's
 * class; the touch tests start from `openSheet`, which waits until the panel has come to rest, and
 * drag from its measured top edge. The keyboard height is shared state and is reset after each
 * test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import {
  resetKeyboardHeight,
  setKeyboardHeight,
  useKeyboardHeight,
} from '@/composables/forms/use-keyboard-height'
import { clearScreen } from '@/platform/elements/testing'
import { dragFinger, mount } from '@/testing/mount'
import BottomSheet from './bottom-sheet.vue'

afterEach(() => {
  vi.useRealTimers()
  resetKeyboardHeight()
})

const content = { default: () => 'content' }

/** A sheet that stands still, and its owner, who closes it when asked. */
async function openSheet(more: object = {}) {
  // `mounted` is declared only below, which works because the listener runs after mounting, when
  // the sheet asks to close.
  const onClose = vi.fn(() => (mounted.props.show = false))
  const mounted = mount(BottomSheet, { show: true, onClose, ...more }, content)
  const panel = mounted.host.querySelector('.bottom-sheet__panel')!
  await expect.poll(() => panel.className).not.toContain('--off')
  // The class goes before the movement ends; a `top` measured earlier would be off the final
  // place.
  await Promise.all(panel.getAnimations().map(({ finished }) => finished))
  return { ...mounted, onClose, panel, top: panel.getBoundingClientRect().top }
}

test('it comes in after 50 ms and is gone 320 ms after it was hidden', async () => {
  vi.useFakeTimers()
  const { host, props } = mount(BottomSheet, { show: true }, content)
  const state = () => {
    const panel = host.querySelector('.bottom-sheet__panel')
    if (!panel) return 'gone'
    return panel.classList.contains('bottom-sheet__panel--off') ? 'off' : 'on'
  }
  const steps: string[] = []
  const pass = async (ms: number, show = props.show) => {
    props.show = show
    await nextTick()
    await vi.advanceTimersByTimeAsync(ms)
    steps.push(state())
  }

  // Shown, it is still off at 49 ms and on at 50. Hidden for 200 of its 320 ms and shown again, it
  // must not vanish but come in anew after another 50. Hidden, shown for 30 ms and hidden again,
  // it never gets on, and the 320 ms count from the last hiding: still there at 319, gone at 320.
  await pass(49)
  await pass(1)
  await pass(200, false)
  await pass(49, true)
  await pass(1)
  await pass(0, false)
  await pass(30, true)
  await pass(319, false)
  await pass(1)
  expect(steps).toEqual(['off', 'on', 'off', 'off', 'on', 'off', 'off', 'off', 'gone'])
})

test('a tap beside it closes it, a finger that comes from the sheet does not', async () => {
  const { top, onClose } = await openSheet()
  await dragFinger([200, top + 40], [200, top - 200])
  expect(onClose).not.toHaveBeenCalled()
  // Start and end are the same point, so this is a tap 200 px above the sheet.
  await dragFinger([200, top - 200], [200, top - 200], { steps: 1 })
  await expect.poll(() => onClose).toHaveBeenCalledOnce()
})

test('its owner can take the finger on the handle for something else', async () => {
  const moves: number[] = []
  const handleListeners = {
    touchstart: () => {},
    touchmove: ({ targetTouches }: TouchEvent) => moves.push(targetTouches[0]!.clientY),
    touchend: () => {},
    touchcancel: () => {},
  }
  const { top, panel, onClose } = await openSheet({ handleListeners })
  await dragFinger([200, top + 10], [200, top + 110], {
    // With the owner's listeners on the handle the panel must stay put, though the finger has gone
    // 100 px down.
    whileDown: () => expect(panel.getBoundingClientRect().top).toBe(top),
  })
  expect(moves.at(-1)).toBeCloseTo(top + 110, 0)
  expect(onClose).not.toHaveBeenCalled()
})

test('pulled down at its handle it closes while the keyboard is up', async () => {
  setKeyboardHeight(300)
  const { top, panel, onClose, host } = await openSheet({ avoidKeyboard: true })
  expect(panel.getBoundingClientRect().bottom).toBe(window.innerHeight - 300)

  // 30 px is less than the 60 that close it, so it springs back; the 100 px further down are
  // enough.
  await dragFinger([200, top + 10], [200, top + 40])
  expect(onClose).not.toHaveBeenCalled()
  await expect.poll(() => panel.getBoundingClientRect().top).toBe(top)

  await dragFinger([200, top + 10], [200, top + 110])
  expect(onClose).toHaveBeenCalledOnce()
  await expect.poll(() => host.querySelector('.bottom-sheet')).toBeNull()
})

test('a page that goes away while one types in its sheet leaves no room for the keyboard behind', async () => {
  await openSheet({ avoidKeyboard: true })
  setKeyboardHeight(300)
  clearScreen()
  expect(useKeyboardHeight().keyboardOffset.value).toBe(0)
})

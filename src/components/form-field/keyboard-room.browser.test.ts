/*
 * Checks that the last field of a form comes clear of a soft keyboard, and that the form gets its
 * old scroll height back afterwards. A substitute visual viewport reports how much is covered,
 * while thirty inputs in a scroll area as large as the window are bound through useKeyboardRoom.
 */
import { afterEach, expect, test } from 'vitest'
import { defineComponent, h } from 'vue'
import { useKeyboardRoom } from '@/composables/forms/use-keyboard-room'
import UInput from '@/nuv-ui/u-input/u-input.vue'
import PScroll from '@/platform/elements/p-scroll.vue'
import { mount, wait } from '@/testing/mount'

const view = Object.getOwnPropertyDescriptor(window, 'visualViewport')!
// The window outlives a single test, so the real viewport is put back after each.
afterEach(() => void Object.defineProperty(window, 'visualViewport', view))

/** A window of which a soft keyboard covers a part: the test's browser has none. */
function standIn() {
  const full = document.documentElement.clientHeight
  const viewport = Object.assign(new EventTarget(), { height: full, scale: 1, offsetTop: 0 })
  // It has to stay configurable, or the property could not be defined again after the test.
  Object.defineProperty(window, 'visualViewport', { value: viewport, configurable: true })
  return (covered: number) => {
    Object.assign(viewport, { height: full - covered })
    // A plain EventTarget reports nothing by itself, so the new height is announced by hand.
    viewport.dispatchEvent(new Event('resize'))
  }
}

const Form = defineComponent(() => {
  const { keyboardRoom, fieldAboveKeyboard } = useKeyboardRoom()
  const fields = () => Array.from({ length: 30 }, () => h(UInput, fieldAboveKeyboard))
  const place = { position: 'fixed', inset: 0 } as const
  return () =>
    h(PScroll, { ...keyboardRoom.value, style: [place, keyboardRoom.value.style] }, fields)
})

test('the last field of a form stands above the keyboard, and the form as before once that is down', async () => {
  const cover = standIn()
  const { host } = mount(Form)
  const area = host.querySelector('.p-scroll')!
  const { scrollHeight } = area
  const last = [...host.querySelectorAll('input')].at(-1)!
  area.scrollTop = scrollHeight
  // Without the browser's own scrolling on focus, the field's position depends on the form and not
  // on that.
  last.focus({ preventScroll: true })
  cover(300)
  await wait(50)
  expect(last.getBoundingClientRect().bottom).toBeLessThanOrEqual(window.innerHeight - 300)

  last.blur()
  cover(0)
  await wait(50)
  expect(area.scrollHeight).toBe(scrollHeight)
})

/*
 * Mounts the confirm dialog in a real browser and answers it the way a user would, with taps,
 * typing, Escape and a keyboard height set by hand. `openDialog` gives back the mounted host and
 * props with the two callbacks as mocks. The tests change `props` afterwards and wait a tick
 * before they look at the page again. What counts as an answer is read from the calls of `onOk`
 * and `onClose`.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { nextTick } from 'vue'
import { resetKeyboardHeight, setKeyboardHeight } from '@/composables/forms/use-keyboard-height'
import { mount } from '@/testing/mount'
import ConfirmDialog from './confirm-dialog.vue'

/**
 * Waits until the card has lost its `--off` class, so that no test taps or measures it before
 * then. `more` is spread last and can replace the defaults.
 */
async function openDialog(more: object = {}) {
  const onOk = vi.fn()
  const onClose = vi.fn()
  const texts = { msg: 'Cancel the order?', okText: 'Yes', cancelText: 'No' }
  const mounted = mount(ConfirmDialog, {
    show: true,
    busy: false,
    onOk,
    onClose,
    ...texts,
    ...more,
  })
  const card = mounted.host.querySelector('.confirm-dialog__card')!
  await expect.poll(() => card.className).not.toContain('--off')
  const tap = (text: string) =>
    userEvent.click(
      [...mounted.host.querySelectorAll('button')].find((button) => button.textContent === text)!,
      { force: true },
    )
  return { ...mounted, onOk, onClose, tap }
}

test('the reason comes with the answer, and the next question begins without one', async () => {
  const { host, props, onOk, tap } = await openDialog({ inputShown: true, inputMaxLength: 20 })
  const field = () => host.querySelector('textarea')!
  // These are 25 characters, of which the field takes 20: the text ends after "and ", and its
  // spaces at both ends are kept.
  await userEvent.type(field(), ' too expensive, and late ')
  expect(host.textContent).toContain('20 / 20')
  await tap('Yes')
  expect(onOk).toHaveBeenLastCalledWith(' too expensive, and ')

  props.show = false
  await nextTick()
  props.show = true
  await nextTick()
  expect(field().value).toBe('')
  await userEvent.type(field(), 'x')
  // The "x" is still typed when the field goes away, yet the answer must be "" because no reason
  // is asked for any more.
  Object.assign(props, { inputShown: false })
  await nextTick()
  await tap('Yes')
  expect(onOk).toHaveBeenLastCalledWith('')
})

test('while an answer is dealt with, no second one is taken, but the dialog can still be left', async () => {
  const { props, onOk, onClose, tap } = await openDialog()
  props.busy = true
  await nextTick()
  await tap('Yes')
  await tap('No')
  expect(onOk).not.toHaveBeenCalled()
  expect(onClose).toHaveBeenCalledOnce()
  await userEvent.keyboard('{Escape}')
  expect(onClose).toHaveBeenCalledTimes(2)
})

test('while a reason is typed its buttons stay in sight, however long the question is', async () => {
  const { host } = await openDialog({ msg: 'Why? '.repeat(200), inputShown: true })
  await userEvent.fill(host.querySelector('textarea')!, 'Because\n'.repeat(30))
  setKeyboardHeight(300)
  const card = host.querySelector('.confirm-dialog__card')!
  // The card ends 16 pixels above a keyboard of 300 and starts 16 below the top, so a long
  // question must give way inside it.
  await expect.poll(() => card.getBoundingClientRect().bottom).toBe(window.innerHeight - 300 - 16)
  expect(card.getBoundingClientRect().top).toBe(16)
  const buttons = [...host.querySelectorAll('button')].map((button) =>
    button.getBoundingClientRect(),
  )
  expect(Math.max(...buttons.map(({ bottom }) => bottom))).toBeLessThan(window.innerHeight - 316)
  resetKeyboardHeight()
})

test('the second of two quick taps is no answer to a question that has just come under the finger', async () => {
  const { host, props, onOk, onClose } = await openDialog()
  const mask = host.querySelector('.confirm-dialog__mask')!
  const [no, yes] = host.querySelectorAll('button') as unknown as [Element, Element]
  const { x, y } = yes.getBoundingClientRect()
  /** At once, as no tap by the browser's tools is on a crowded machine. */
  const tap = (element: Element, offset: number) => {
    const place = { clientX: x + offset, clientY: y + 20, detail: 1 }
    element.dispatchEvent(new MouseEvent('click', { ...place, bubbles: true, cancelable: true }))
  }
  props.show = false
  await nextTick()
  // This tap falls while the dialog is hidden. The three taps after it has come back hit the same
  // point and are ignored, even with a `touchstart` in between.
  tap(mask, 20)
  props.show = true
  await nextTick()
  mask.dispatchEvent(new Event('touchstart'))
  for (const element of [yes, no, mask]) tap(element, 20)
  expect(onOk).not.toHaveBeenCalled()
  expect(onClose).not.toHaveBeenCalled()
  // 40 pixels further right it is a new tap, not the second of a pair, and so it counts.
  tap(yes, 60)
  expect(onOk).toHaveBeenCalledOnce()
})

/*
 * Drives the swipe row in a real browser with finger and mouse, since it depends on measured
 * widths and real pointer events. Two rows are mounted together because the open row is shared
 * state: opening one has to close the other.
 */
import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { h } from 'vue'
import { startTouch } from '@/platform/touch'
import { dragFinger, dragMouse, mount } from '@/testing/mount'
import SwipeRow from './swipe-row.vue'

startTouch()

test('a row opens once it was pushed far enough, by finger or mouse, and closes the others', async () => {
  const [tap, act] = [vi.fn(), vi.fn()]
  const row = () =>
    h(SwipeRow, { text: 'Delete', onAct: act }, () =>
      h('button', { style: 'width: 100%; height: 60px', onClick: tap }, 'Row'),
    )
  const { host } = mount(() => [row(), row()])
  const [first, second] = [...host.querySelectorAll<HTMLElement>('.swipe-row')]
  const isOpen = (element = first!) => element.classList.contains('swipe-row--open')
  const width = host.querySelector<HTMLElement>('.swipe-row__button')!.offsetWidth

  // Exactly half the button's width still closes the row; the next drag goes 2 px further and
  // opens it.
  await dragFinger([250, 30], [250 - width / 2, 30])
  expect(isOpen()).toBe(false)
  await dragFinger([250, 30], [248 - width / 2, 30])
  expect(isOpen()).toBe(true)
  // Rows are 60 px high, so y 30 is in the first and y 90 in the second.
  await dragMouse([250, 90], [240 - width, 90])
  expect([isOpen(), isOpen(second)]).toEqual([false, true])

  // A click on the content of an open row only closes it and does not reach the content.
  await userEvent.click(second!.querySelector('button')!)
  expect(isOpen(second)).toBe(false)
  expect(tap).not.toHaveBeenCalled()

  await dragFinger([250, 30], [100, 30])
  await userEvent.click(first!.querySelector('.swipe-row__button')!)
  expect(act).toHaveBeenCalledOnce()
  expect(isOpen()).toBe(false)
  expect(tap).not.toHaveBeenCalled()
})

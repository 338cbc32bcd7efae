/*
 * Checks toasts through their status element, which stays in the page and is empty when nothing is
 * told.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { page } from 'vitest/browser'
import { clearScreen, show } from '../elements/testing'
import { hideToast, showToast } from './toast'

test('a toast outlives its page, a later one takes its place, and it lets taps through', async () => {
  show(() => h('p'))
  showToast('First', { position: 'bottom' })
  clearScreen()
  const toast = page.getByRole('status')
  await expect.element(toast).toHaveTextContent('First')

  showToast('Second', { position: 'top', duration: 60_000 })
  await expect.element(toast).toHaveTextContent(/^Second$/)
  const { left, top } = page.getByText('Second').element().getBoundingClientRect()
  // A hit test skips elements that take no pointer events, so a point within the text must find
  // what lies beneath.
  expect(toast.element().contains(document.elementFromPoint(left + 5, top + 5))).toBe(false)
  showToast('Third', { duration: 100 })
  await expect.element(toast).toHaveTextContent(/^$/)
})

test('a toast can be taken away, but not the one that has taken its place', async () => {
  show(() => h('p'))
  showToast('Loading')
  showToast('Failed')
  const toast = page.getByRole('status')
  hideToast('Loading')
  await expect.element(toast).toHaveTextContent(/^Failed$/)
  // Its own time would be 2000 ms, since 6 letters * 50 ms = 300 is below the shortest.
  hideToast('Failed')
  await expect.element(toast).toHaveTextContent(/^$/)
})

test('a toast lies over an open dialog', async () => {
  const host = show(() => h('dialog'))
  host.querySelector('dialog')!.showModal()
  // The toast layer may still be open from before the dialog, and would then lie under it;
  // `showToast` closes and reopens it to bring it on top.
  showToast('Copied')
  // Beside dialogs, the browser lifts nothing else above the page.
  await expect.poll(() => document.querySelector(':popover-open')?.textContent).toBe('Copied')
})

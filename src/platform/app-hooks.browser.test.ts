/*
 * Checks in a real browser that the notice of a ResizeObserver loop reaches the window but not the
 * listeners of `onAppError`.
 */
import { expect, test, vi } from 'vitest'
import { onAppError, watchApp } from './app-hooks'

test('a size that changes while sizes are told is no error of the app', async () => {
  const onError = vi.fn()
  const onNotice = vi.fn()
  onAppError(onError)
  watchApp(() => ({ path: '', schemeLink: '' }))
  window.addEventListener('error', onNotice)

  const box = document.body.appendChild(document.createElement('div'))
  // Each callback narrows the box by 1px, so its size changes again during delivery.
  const observer = new ResizeObserver(() => (box.style.width = `${box.offsetWidth - 1}px`))
  observer.observe(box)
  await expect.poll(() => onNotice.mock.calls.length).toBeGreaterThan(0)
  observer.disconnect()
  box.remove()
  expect(onError).not.toHaveBeenCalled()
})

import { expect, test, vi } from 'vitest'
import { openSocket } from './socket'

test.each([
  ['where nobody listens', 'http://localhost:1/ws'],
  ['that is none', 'https://'],
])('a connection to an address %s breaks once, and not after a close of ours', async (_, url) => {
  const onClose = vi.fn()
  openSocket(url, { onClose })
  const closedByUs = vi.fn()
  openSocket(url, { onClose: closedByUs }).close()

  await expect.poll(() => onClose.mock.calls).toEqual([[expect.stringMatching(/./), 1006]])
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(onClose).toHaveBeenCalledOnce()
  expect(closedByUs).not.toHaveBeenCalled()
})

test('a connection ends with the network', () => {
  const onClose = vi.fn()
  openSocket(location.href, { onClose })
  for (let lost = 0; lost < 2; lost++) window.dispatchEvent(new Event('offline'))
  expect(onClose.mock.calls).toEqual([['no network', 1006]])
})

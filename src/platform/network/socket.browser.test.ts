import { expect, test, vi } from 'vitest'
import { openSocket } from './socket'

const NOBODY_LISTENS = 'http://localhost:1/ws'

test('a connection that breaks is reported once, and one that we close is not', async () => {
  const onClose = vi.fn()
  openSocket(NOBODY_LISTENS, { onClose })
  const closedByUs = vi.fn()
  openSocket(NOBODY_LISTENS, { onClose: closedByUs }).close()

  await expect.poll(() => onClose.mock.calls).toEqual([[expect.stringMatching(/./)]])
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(onClose).toHaveBeenCalledOnce()
  expect(closedByUs).not.toHaveBeenCalled()
})

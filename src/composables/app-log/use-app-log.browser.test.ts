/*
 * Follows an uncaught error through capture, redaction and sending to what can be read back at
 * /outbox/log. It polls, as nothing leaves the app in its first seconds.
 */
import { expect, test } from 'vitest'
import { reportUncaughtError } from '../crash-capture/uncaught-errors'
import { pushBreadcrumb } from './breadcrumbs'
import { setAppLogEnabled, startAppLog } from './use-app-log'

const readLog = async () => (await fetch('/outbox/log')).text()

test('an uncaught error reaches the backend once, without what it gives away', async () => {
  setAppLogEnabled(true)
  startAppLog()
  pushBreadcrumb('/pages/buyer/shell/shell', 'page')
  reportUncaughtError(new TypeError('no price for li@auto.cn, token=t0k'))

  await expect.poll(readLog).toContain('TypeError: no price for')
  // Whatever else there was to send has come with the next one.
  reportUncaughtError(new Error('the next one'))
  await expect.poll(readLog).toContain('the next one')
  const log = await readLog()
  // Counted only after the next error has arrived, so that a second copy of the first would show.
  expect(log.match(/no price for \*\*\*, token=\*\*\*/g)).toHaveLength(1)
  expect(log).not.toMatch(/li@auto|t0k/)
})

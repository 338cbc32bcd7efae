/*
 * Follows both channels through sending, waiting and failing, with the two requests mocked and the
 * clock under the test's control. `translate` gives back the key and its arguments, so a label
 * shows the seconds that are left.
 */
import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiError } from '@/api/api-error'
import { sendEmailCode, sendSmsCode } from '@/api/auth'
import { useCodeSender } from './use-code-sender'

vi.mock('@/api/auth', () => ({
  sendEmailCode: vi.fn(async () => {}),
  sendSmsCode: vi.fn(async () => {}),
}))
vi.mock('@/locale/locale', () => ({
  translate: (key: string, args: readonly unknown[] = []) => [key, ...args].join(' '),
}))

const ANSWER = { captchaId: 'c1', captchaCode: 'TEST' }

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a code can be sent again after a minute, also one that the app spent in the background', async () => {
  const scope = effectScope()
  const { sendEmail, sendSms, labelOf } = scope.run(useCodeSender)!
  // Not awaited, so the text message is tried while the e-mail is still under way and is turned
  // down.
  const first = sendEmail('a@b.com', ANSWER)
  expect(await sendSms('13800000000', ANSWER)).toBe(false)
  expect(await first).toBe(true)
  expect(sendSmsCode).not.toHaveBeenCalled()
  expect(sendEmailCode).toHaveBeenCalledWith({ email: 'a@b.com', scene: 'register', ...ANSWER })

  expect([labelOf('email'), labelOf('sms')]).toEqual(['common.resendIn 60', 'common.sendCode'])
  vi.advanceTimersByTime(59_000)
  expect(labelOf('email')).toBe('common.resendIn 1')
  expect(await sendEmail('a@b.com', ANSWER)).toBe(false)
  vi.advanceTimersByTime(1000)
  expect(labelOf('email')).toBe('common.sendCode')

  // The request rejects before the countdown is started, so the label offers to send at once.
  vi.mocked(sendEmailCode).mockRejectedValueOnce(new ApiError(65, ''))
  expect(await sendEmail('a@b.com', ANSWER, 'cancel')).toBe(false)
  expect(labelOf('email')).toBe('common.sendCode')

  await sendEmail('a@b.com', ANSWER)
  // No timer runs while the app is in the background, but the time goes by.
  vi.setSystemTime(Date.now() + 40_000)
  // The jump of 40 s fires no timer; the tick after one more second reads the clock: 60 - 41 = 19.
  vi.advanceTimersByTime(1000)
  expect(labelOf('email')).toBe('common.resendIn 19')

  scope.stop()
  expect(vi.getTimerCount()).toBe(0)
})

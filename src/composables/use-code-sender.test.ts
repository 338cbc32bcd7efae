/*
 * Checks the sending of codes with its countdown, and the captcha that has to be answered before.
 * The API is mocked and time is faked, so a minute passes at once. Both tests run step by step on
 * one instance, each step starting from the state that the last one left.
 */
import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fetchCaptcha, sendEmailCode, sendSmsCode } from '@/api/auth'
import { useCaptcha } from './use-captcha'
import { useCodeSender } from './use-code-sender'

vi.mock('@/api/auth', () => ({
  fetchCaptcha: vi.fn(),
  sendEmailCode: vi.fn(async () => {}),
  sendSmsCode: vi.fn(async () => {}),
}))
vi.mock('@/locale/locale', () => ({
  // Gives back the key and its arguments, so that the seconds left can be read from a label.
  translate: (key: string, args: readonly unknown[] = []) => [key, ...args].join(' '),
}))

const ANSWER = { captchaId: 'c1', captchaCode: 'TEST' }

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a code can be sent again after a minute, also one that the app spent in the background', async () => {
  const scope = effectScope()
  // The scope takes the place of a component, so that the end of its life can be tried out below.
  const { sendEmail, sendSms, labelOf } = scope.run(useCodeSender)!
  const first = sendEmail('a@b.com', ANSWER)
  // The email is still being sent, and one sending at a time holds for both ways; the text message
  // is refused without a request.
  expect(await sendSms('13800000000', ANSWER)).toBe(false)
  expect(await first).toBe(true)
  expect(sendSmsCode).not.toHaveBeenCalled()
  expect(sendEmailCode).toHaveBeenCalledWith({ email: 'a@b.com', scene: 'register', ...ANSWER })

  // The countdown belongs to the way that was used: a code by email does not hold up one by SMS.
  expect([labelOf('email'), labelOf('sms')]).toEqual(['common.resendIn 60', 'common.sendCode'])
  vi.advanceTimersByTime(59_000)
  expect(labelOf('email')).toBe('common.resendIn 1')
  expect(await sendEmail('a@b.com', ANSWER)).toBe(false)
  vi.advanceTimersByTime(1000)
  expect(labelOf('email')).toBe('common.sendCode')

  vi.mocked(sendEmailCode).mockRejectedValueOnce(new Error())
  // A failed sending starts no countdown, so the user can try again at once.
  expect(await sendEmail('a@b.com', ANSWER, 'cancel')).toBe(false)
  expect(labelOf('email')).toBe('common.sendCode')

  await sendEmail('a@b.com', ANSWER)
  // No timer runs while the app is in the background, but the time goes by.
  vi.setSystemTime(Date.now() + 40_000)
  // 40 seconds pass without a tick, then one with it: 60 - 41 leaves 19. Counting ticks would
  // leave 59.
  vi.advanceTimersByTime(1000)
  expect(labelOf('email')).toBe('common.resendIn 19')

  scope.stop()
  // The countdown is still running here, so its timer has to end with the scope.
  expect(vi.getTimerCount()).toBe(0)
})

test('a captcha is loaded once at a time, and a failure keeps the one that is there', async () => {
  const captcha = useCaptcha()
  const state = () => [captcha.captchaId.value, captcha.captchaCode.value]
  vi.mocked(fetchCaptcha).mockResolvedValueOnce({ captchaId: 'c1', image: 'one' })
  // The second call comes while the first is under way and must not fetch another picture.
  await Promise.all([captcha.refresh(), captcha.refresh()])
  expect(fetchCaptcha).toHaveBeenCalledTimes(1)

  captcha.captchaCode.value = 'abc '
  // Spaces don't count: three characters are too few, while the four of " abcd " will do and are
  // sent trimmed.
  expect(captcha.filled()).toBe(false)
  captcha.captchaCode.value = ' abcd '
  expect([captcha.filled(), captcha.answer()]).toEqual([
    true,
    { captchaId: 'c1', captchaCode: 'abcd' },
  ])

  vi.mocked(fetchCaptcha).mockRejectedValueOnce(new Error('offline'))
  await expect(captcha.refresh()).rejects.toThrow('offline')
  // The old picture and what was typed for it stay usable, with the spaces still in the field.
  expect(state()).toEqual(['c1', ' abcd '])

  vi.mocked(fetchCaptcha).mockResolvedValueOnce({ captchaId: 'c2', image: 'two' })
  captcha.renew()
  // Typed before the new picture arrives, so it answers the old one and has to be emptied along
  // with the change to "c2".
  captcha.captchaCode.value = 'of the old picture'
  await vi.waitFor(() => expect(state()).toEqual(['c2', '']))
})

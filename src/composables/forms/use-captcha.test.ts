/*
 * Drives the captcha state against a mocked `fetchCaptcha`: two loads at once, the length check, a
 * failed load and a renewal.
 */
import { expect, test, vi } from 'vitest'
import { fetchCaptcha } from '@/api/auth'
import { useCaptcha } from './use-captcha'

vi.mock('@/api/auth', () => ({ fetchCaptcha: vi.fn() }))

test('a captcha is loaded once at a time, and a failure keeps the one that is there', async () => {
  const captcha = useCaptcha()
  const state = () => [captcha.captchaId.value, captcha.captchaCode.value]
  vi.mocked(fetchCaptcha).mockResolvedValueOnce({ captchaId: 'c1', image: 'one' })
  await Promise.all([captcha.refresh(), captcha.refresh()])
  expect(fetchCaptcha).toHaveBeenCalledTimes(1)

  // Four characters with the space, but three once trimmed, so it does not count as filled.
  captcha.captchaCode.value = 'abc '
  expect(captcha.filled()).toBe(false)
  captcha.captchaCode.value = ' abcd '
  expect([captcha.filled(), captcha.answer()]).toEqual([
    true,
    { captchaId: 'c1', captchaCode: 'abcd' },
  ])

  vi.mocked(fetchCaptcha).mockRejectedValueOnce(new Error('offline'))
  await expect(captcha.refresh()).rejects.toThrow('offline')
  expect(state()).toEqual(['c1', ' abcd '])

  vi.mocked(fetchCaptcha).mockResolvedValueOnce({ captchaId: 'c2', image: 'two' })
  captcha.renew()
  // `renew` has cleared the field once already; this text goes when the second clear follows the
  // new picture.
  captcha.captchaCode.value = 'of the old picture'
  await expect.poll(state).toEqual(['c2', ''])
})

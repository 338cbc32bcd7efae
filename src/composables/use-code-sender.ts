import { ref } from 'vue'
import {
  sendEmailCode,
  sendSmsCode,
  type CaptchaAnswer,
  type SendEmailCodeRequest,
} from '@/api/auth'
import { translate } from '@/locale/locale'
import { useCountdown } from './use-countdown'

export const CODE_CHANNEL_EMAIL = 'email'
export const CODE_CHANNEL_SMS = 'sms'
export type CodeChannel = typeof CODE_CHANNEL_EMAIL | typeof CODE_CHANNEL_SMS

export const RESEND_SECONDS = 60

/** Sends codes by e-mail and text message, each channel at most once a minute. */
export function useCodeSender() {
  const email = useCountdown()
  const sms = useCountdown()
  const sending = ref(false)

  /** False when no code was sent; a failed call has been toasted. */
  async function send({ left, start }: typeof email, call: () => Promise<void>): Promise<boolean> {
    if (sending.value || left.value > 0) return false
    sending.value = true
    try {
      await call()
      start(RESEND_SECONDS)
      return true
    } catch {
      return false
    } finally {
      sending.value = false
    }
  }

  const sendEmail = (
    address: string,
    answer: CaptchaAnswer,
    scene: SendEmailCodeRequest['scene'] = 'register',
  ) => send(email, () => sendEmailCode({ email: address, scene, ...answer }))

  const sendSms = (phone: string, answer: CaptchaAnswer) =>
    send(sms, () => sendSmsCode({ phone, ...answer }))

  const leftOf = (channel: CodeChannel) => (channel === CODE_CHANNEL_EMAIL ? email : sms).left.value

  /** What the channel's button says. */
  const labelOf = (channel: CodeChannel) =>
    leftOf(channel) > 0
      ? translate('common.resendIn', [leftOf(channel)])
      : translate('common.sendCode')

  return { emailLeft: email.left, smsLeft: sms.left, sending, sendEmail, sendSms, leftOf, labelOf }
}

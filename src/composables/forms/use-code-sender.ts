/*
 * Ties the requests for e-mail and SMS codes to a countdown per channel. A send first checks its
 * own countdown, then awaits the request and starts the countdown, from which the button's label
 * is worked out. Both sends share one `useActions`, so one is turned down while the other is under
 * way.
 */
import {
  sendEmailCode,
  sendSmsCode,
  type CaptchaAnswer,
  type SendEmailCodeRequest,
  type SendSmsCodeRequest,
} from '@/api/auth'
import { translate } from '@/locale/locale'
import { useActions } from '../actions/use-actions'
import { useCountdown } from './use-countdown'

export const CODE_CHANNEL_EMAIL = 'email'
export const CODE_CHANNEL_SMS = 'sms'
export type CodeChannel = typeof CODE_CHANNEL_EMAIL | typeof CODE_CHANNEL_SMS

export const RESEND_SECONDS = 60

/** Sends codes by e-mail and text message, each channel at most once a minute. */
export function useCodeSender() {
  const email = useCountdown(RESEND_SECONDS)
  const sms = useCountdown(RESEND_SECONDS)

  const {
    busy: sending,
    sendEmail,
    sendSms,
  } = useActions({
    async sendEmail(
      address: string,
      answer: CaptchaAnswer,
      scene: SendEmailCodeRequest['scene'] = 'register',
    ) {
      // False tells the caller that nothing was sent; an action that ends without a value comes
      // out as true.
      if (email.left.value > 0) return false
      // Awaited before the start, so that a failed request does not cost the user a minute's wait.
      await sendEmailCode({ email: address, scene, ...answer })
      email.start()
    },
    async sendSms(phone: string, answer: CaptchaAnswer, scene?: SendSmsCodeRequest['scene']) {
      if (sms.left.value > 0) return false
      // Without a scene the field is left out altogether, whereas an e-mail falls back to
      // 'register'.
      await sendSmsCode({ phone, ...(scene && { scene }), ...answer })
      sms.start()
    },
  })

  const leftOf = (channel: CodeChannel) => (channel === CODE_CHANNEL_EMAIL ? email : sms).left.value

  /** What the channel's button says. */
  const labelOf = (channel: CodeChannel) =>
    leftOf(channel) > 0
      ? translate('common.resendIn', [leftOf(channel)])
      : translate('common.sendCode')

  return {
    emailLeft: email.left,
    smsLeft: sms.left,
    /** When the last code went out, as in `useCountdown`. */
    emailSentAt: email.startedAt,
    smsSentAt: sms.startedAt,
    sending,
    sendEmail,
    sendSms,
    leftOf,
    labelOf,
  }
}

/*
 * Loads whether the signed-in account can be deleted and over which channel that is verified, then
 * sends a code over the channel and cancels the account with it. The loaded record feeds the rest:
 * it decides between SMS and email and supplies the contact that the code goes to. A code is sent
 * only once the captcha is filled, and the deletion runs as the confirmed action of a question.
 * Success logs out and relaunches the buyer shell, while a failure loads the check again.
 */
import { computed, ref } from 'vue'
import { cancelAccount, fetchAccountCancelCheck } from '@/api/account'
import { fetchAuthMe } from '@/api/auth'
import { useActions } from '@/composables/actions/use-actions'
import { useQuestion } from '@/composables/actions/use-question'
import { useCaptcha } from '@/composables/forms/use-captcha'
import {
  CODE_CHANNEL_EMAIL,
  CODE_CHANNEL_SMS,
  useCodeSender,
} from '@/composables/forms/use-code-sender'
import { onNextUser } from '@/composables/forms/on-next-user'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { relaunch } from '@/platform/pages/navigation'
import { logout } from '@/stores/auth-hooks'
import { PAGE_BUYER_SHELL } from '@/utils/page-paths'

export type AccountDelete = ReturnType<typeof useAccountDelete>

/** What stands against the deletion of the account, and the deletion itself, confirmed by a code. */
export function useAccountDelete() {
  const captcha = useCaptcha()
  const codes = useCodeSender()
  const problems = useFormProblems({ 'commonAccountDelete.errCaptchaNeed': 'captcha' })
  const code = ref('')
  // A code typed for one account must not be left standing for the next.
  onNextUser(() => (code.value = ''))

  const deletable = useRecordLoader(
    async () => {
      const check = await fetchAccountCancelCheck()
      const { phone, email } = await fetchAuthMe()
      // What was typed from a picture belongs to that one.
      if (check.canCancel && !check.alreadyCancelled && !captcha.captchaCode.value)
        await captcha.refresh()
      // The check tells the address or number that codes go to only in part.
      return { check, contact: check.verifyChannel === 'sms' ? phone : email }
    },
    { needs: 'session' },
  )
  // False while nothing is loaded, so the channel reads as email until the check has come.
  const isSms = computed(() => deletable.record.value?.check.verifyChannel === 'sms')
  const channel = computed(() => (isSms.value ? CODE_CHANNEL_SMS : CODE_CHANNEL_EMAIL))

  const { busy: isSending, onSendCode } = useActions({
    async onSendCode() {
      // A wait that still runs for this channel ends the action before the captcha is looked at.
      if (codes.leftOf(channel.value) > 0) return false
      if (!captcha.filled()) return problems.refuse('commonAccountDelete.errCaptchaNeed')
      const contact = deletable.record.value?.contact ?? ''
      const sent = await (isSms.value
        ? codes.sendSms(contact, captcha.answer(), 'cancel')
        : codes.sendEmail(contact, captcha.answer(), 'cancel'))
      // Renewed after a refused send as well as a successful one; a send that throws skips it.
      captcha.renew()
      if (sent) showToast(translate('commonAccountDelete.codeSent'))
    },
  })

  const { ask: onSubmit, dialog: deletion } = useQuestion(async () => {
    const typed = code.value.trim()
    try {
      // Both fields go out, the one of the unused channel empty: the code "012345" by SMS gives
      // smsCode "012345" and emailCode "".
      await cancelAccount(
        isSms.value ? { smsCode: typed, emailCode: '' } : { smsCode: '', emailCode: typed },
      )
    } catch (failure) {
      // There may be new orders by now, or the account is gone.
      void deletable.load()
      // Thrown on so that the question learns of the failure, and the logout below is not reached.
      throw failure
    }
    logout()
    await relaunch(PAGE_BUYER_SHELL)
  })

  return {
    problems,
    deletable,
    isSms,
    code,
    captchaCode: captcha.captchaCode,
    captchaImage: captcha.captchaImage,
    onRefreshCaptcha: captcha.renew,
    sendLabel: computed(() => codes.labelOf(channel.value)),
    sendOff: computed(
      () => isSending.value || codes.leftOf(channel.value) > 0 || !captcha.filled(),
    ),
    onSendCode,
    onSubmit,
    deletion,
  }
}

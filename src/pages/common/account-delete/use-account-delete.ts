import { computed, ref, shallowRef, watch } from 'vue'
import { cancelAccount, fetchAccountCancelCheck, type AccountCancelCheck } from '@/api/account'
import { fetchAuthMe } from '@/api/auth'
import { useCaptcha } from '@/composables/use-captcha'
import { CODE_CHANNEL_EMAIL, CODE_CHANNEL_SMS, useCodeSender } from '@/composables/use-code-sender'
import { useFormProblems } from '@/composables/use-form-problems'
import { translate } from '@/locale/locale'
import { relaunch } from '@/platform/pages/navigation'
import { logout } from '@/stores/auth-hooks'
import { isGuest } from '@/stores/session'
import { PAGE_BUYER_SHELL } from '@/utils/page-paths'

const NOTHING_KNOWN: AccountCancelCheck = {
  canCancel: false,
  alreadyCancelled: false,
  accountType: '',
  verifyChannel: 'email',
  maskedContact: '',
  blockers: [],
  subAccountBlockers: [],
}

/** What stands against the deletion of the account, and the deletion itself, confirmed by a code. */
export function useAccountDelete() {
  const captcha = useCaptcha()
  const codes = useCodeSender()
  const problems = useFormProblems({ 'commonAccountDelete.errCaptchaNeed': 'captcha' })
  const { toast, refuse } = problems

  const loading = ref(true)
  const failed = ref(false)
  const check = shallowRef<AccountCancelCheck>(NOTHING_KNOWN)
  /** The address or number that codes go to; the check tells it only in part. */
  const contact = ref('')
  const code = ref('')
  const asking = ref(false)
  const deleting = ref(false)

  const canCancel = computed(() => check.value.canCancel)
  const isSms = computed(() => check.value.verifyChannel === 'sms')
  const channel = computed(() => (isSms.value ? CODE_CHANNEL_SMS : CODE_CHANNEL_EMAIL))
  const isWaiting = () => codes.sending.value || codes.leftOf(channel.value) > 0

  async function load(): Promise<void> {
    loading.value = true
    failed.value = false
    // The login page comes first.
    if (isGuest.value) return
    try {
      check.value = await fetchAccountCancelCheck()
      const { phone, email } = await fetchAuthMe()
      contact.value = isSms.value ? phone : email
      if (canCancel.value && !check.value.alreadyCancelled) await captcha.refresh()
    } catch {
      failed.value = true
    } finally {
      loading.value = false
    }
  }

  // Whoever signs in next has an account of their own.
  watch(isGuest, () => {
    asking.value = false
    void load()
  })

  async function onSendCode(): Promise<void> {
    if (isWaiting()) return
    if (!captcha.filled()) return refuse('commonAccountDelete.errCaptchaNeed')
    const sent = await (isSms.value
      ? codes.sendSms(contact.value, captcha.answer())
      : codes.sendEmail(contact.value, captcha.answer(), 'cancel'))
    captcha.renew()
    if (sent) toast.showToast(translate('commonAccountDelete.codeSent'))
  }

  function onSubmit(): void {
    if (canCancel.value && !deleting.value) asking.value = true
  }

  function onConfirmClose(): void {
    // A deletion under way cannot be called off, and must not look as if it were.
    if (!deleting.value) asking.value = false
  }

  async function onConfirmOk(): Promise<void> {
    if (deleting.value) return
    deleting.value = true
    const typed = code.value.trim()
    try {
      await cancelAccount(
        isSms.value ? { smsCode: typed, emailCode: '' } : { smsCode: '', emailCode: typed },
      )
    } catch {
      // There may be new orders by now, or the account is gone.
      void load()
      return
    } finally {
      deleting.value = false
      asking.value = false
    }
    logout()
    await relaunch(PAGE_BUYER_SHELL)
  }

  return {
    problems,
    loading,
    failed,
    check,
    canCancel,
    isSms,
    blockers: computed(() => check.value.blockers.filter(Boolean)),
    subAccountBlockers: computed(() => check.value.subAccountBlockers.filter(Boolean)),
    code,
    captchaCode: captcha.captchaCode,
    captchaImage: captcha.captchaImage,
    onRefreshCaptcha: captcha.renew,
    sendLabel: computed(() => codes.labelOf(channel.value)),
    sendOff: computed(() => isWaiting() || !captcha.filled()),
    asking,
    deleting,
    load,
    onSendCode,
    onSubmit,
    onConfirmClose,
    onConfirmOk,
  }
}

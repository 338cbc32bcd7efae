import { computed, ref, watch } from 'vue'
import { fetchAuthMe, resetPassword, sendPasswordResetCode } from '@/api/auth'
import { useActions } from '@/composables/use-actions'
import { RESEND_SECONDS } from '@/composables/use-code-sender'
import { useCountdown } from '@/composables/use-countdown'
import { useFormProblems } from '@/composables/use-form-problems'
import { useLeavePage } from '@/composables/use-leave-page'
import { useRecordLoader } from '@/composables/use-record-loader'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { localLogout } from '@/stores/auth-hooks'
import { CODE_LENGTH, isDigitsOfLength, SHORTEST_PASSWORD } from '@/utils/account-checks'

/** Long enough to read that it is done. */
const RETURN_MS = 2200

/** The page on which a signed-in user changes the password, with a code sent to the account's own address. */
export function usePasswordPage() {
  const account = useRecordLoader(fetchAuthMe, { needs: 'session' })
  /** Stays in sight when the changed password has ended the session. */
  const email = ref('')
  watch(account.record, (profile) => {
    if (profile) email.value = profile.email
  })

  const newPassword = ref('')
  const confirmPassword = ref('')
  const code = ref('')
  const countdown = useCountdown(RESEND_SECONDS)
  const leavePage = useLeavePage()
  const problems = useFormProblems({
    'commonPassword.passwordTooShort': 'newPassword',
    'commonPassword.passwordMismatch': 'confirmPassword',
    'commonPassword.codeInvalid': 'code',
  })
  const { refuse } = problems

  const { busy, sendCode, submit } = useActions({
    async sendCode() {
      if (countdown.left.value > 0) return false
      await sendPasswordResetCode({ email: email.value })
      countdown.start()
      showToast(translate('commonPassword.codeSent', [email.value]))
    },

    async submit() {
      const password = newPassword.value.trim()
      const typedCode = code.value.trim()
      if (password.length < SHORTEST_PASSWORD) return refuse('commonPassword.passwordTooShort')
      if (password !== confirmPassword.value.trim())
        return refuse('commonPassword.passwordMismatch')
      if (!isDigitsOfLength(typedCode, CODE_LENGTH)) return refuse('commonPassword.codeInvalid')
      await resetPassword({ email: email.value, code: typedCode, password })
      showToast(translate('commonPassword.success'))
      // The backend has ended all sessions of the account.
      localLogout()
      await leavePage(RETURN_MS)
    },
  })

  const loading = computed(() => account.loading.value && !email.value)

  return {
    problems,
    email,
    newPassword,
    confirmPassword,
    code,
    loading,
    failed: account.failed,
    /** The account has no address that a code could be sent to. */
    isEmpty: computed(() => !loading.value && !email.value),
    canSend: computed(() => countdown.left.value === 0 && !busy.value),
    sendLabel: computed(() =>
      countdown.left.value > 0
        ? translate('commonPassword.resend', [countdown.left.value])
        : translate('commonPassword.sendCode'),
    ),
    load: account.load,
    refresh: account.refresh,
    sendCode,
    submit,
  }
}

/*
 * Holds the state of the password form: the account's address, the typed values, the wait between
 * codes and the two actions. A code is sent to the loaded address first. Submitting then checks
 * the input locally, resets the password with that code, ends the local session and leaves the
 * page.
 */
import { computed, ref } from 'vue'
import { fetchAuthMe, resetPassword, sendPasswordResetCode } from '@/api/auth'
import { useActions } from '@/composables/actions/use-actions'
import { useLeavePage } from '@/composables/actions/use-leave-page'
import { RESEND_SECONDS } from '@/composables/forms/use-code-sender'
import { onNextUser } from '@/composables/forms/on-next-user'
import { useCountdown } from '@/composables/forms/use-countdown'
import { useFormProblems } from '@/composables/forms/use-form-problems'
import { useRecordLoader } from '@/composables/loading/use-record-loader'
import { translate } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { localLogout } from '@/stores/auth-hooks'
import { CODE_LENGTH, isDigitsOfLength, SHORTEST_PASSWORD } from '@/utils/account-checks'

/** Long enough to read that it is done. */
const RETURN_MS = 2200

/** Changes the password of a signed-in user, with a code sent to the account's own address. */
export function usePasswordPage() {
  // An account without an address cannot change it here.
  const account = useRecordLoader(async () => (await fetchAuthMe()).email || null)
  // Empty while the account is loading and also when it has no address.
  const email = computed(() => account.record.value ?? '')
  const newPassword = ref('')
  const confirmPassword = ref('')
  const code = ref('')
  const countdown = useCountdown(RESEND_SECONDS)
  const leavePage = useLeavePage()
  // Ties each refusal in submit to the field it concerns, so a message key used there for a field
  // must be listed here.
  const problems = useFormProblems({
    'commonPassword.passwordTooShort': 'newPassword',
    'commonPassword.passwordMismatch': 'confirmPassword',
    'commonPassword.codeInvalid': 'code',
  })
  const { refuse } = problems

  // Typed secrets must not pass to another user, and the address has to be loaded again because
  // codes go to it.
  onNextUser(() => {
    newPassword.value = confirmPassword.value = code.value = ''
    void account.load()
  })

  const { busy, sendCode, submit } = useActions({
    async sendCode() {
      if (countdown.left.value > 0) return false
      await sendPasswordResetCode({ email: email.value })
      // Starts only after the request has succeeded, so a failed one costs the user no waiting
      // time.
      countdown.start()
      showToast(translate('commonPassword.codeSent', [email.value]))
    },

    async submit() {
      // Length, comparison and request all use the trimmed text, so blanks around a password
      // neither count towards its length nor cause a mismatch.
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

  return {
    account,
    problems,
    newPassword,
    confirmPassword,
    code,
    busy,
    canSend: computed(() => countdown.left.value === 0 && !busy.value),
    sendLabel: computed(() =>
      countdown.left.value > 0
        ? translate('commonPassword.resend', [countdown.left.value])
        : translate('commonPassword.sendCode'),
    ),
    sendCode,
    submit,
  }
}

import { computed, onScopeDispose, ref } from 'vue'
import { fetchAuthMe, resetPassword, sendPasswordResetCode } from '@/api/auth'
import { RESEND_SECONDS } from '@/composables/use-code-sender'
import { useCountdown } from '@/composables/use-countdown'
import { useFormProblems } from '@/composables/use-form-problems'
import { translate } from '@/locale/locale'
import { goBack, relaunch } from '@/platform/pages/navigation'
import { localLogout } from '@/stores/auth-hooks'
import { CODE_LENGTH, isDigitsOfLength, SHORTEST_PASSWORD } from '@/utils/account-checks'
import { PAGE_BUYER_SHELL } from '@/utils/page-paths'

/** Long enough to read that it is done. */
const RETURN_MS = 2200

/** The page on which a signed-in user changes the password, with a code sent to the account's own address. */
export function usePasswordPage() {
  const email = ref('')
  const newPassword = ref('')
  const confirmPassword = ref('')
  const code = ref('')
  const loading = ref(true)
  const failed = ref(false)
  /** A code is being sent or the password changed, or all is done. */
  const busy = ref(false)
  const countdown = useCountdown()
  const canSend = computed(() => countdown.left.value === 0 && !busy.value)

  const problems = useFormProblems({
    'commonPassword.passwordTooShort': 'newPassword',
    'commonPassword.passwordMismatch': 'confirmPassword',
    'commonPassword.codeInvalid': 'code',
  })
  const { toast, refuse } = problems

  async function load(): Promise<void> {
    // An address that is known stays in sight while it is read again.
    loading.value = !email.value
    failed.value = false
    try {
      email.value = (await fetchAuthMe()).email
    } catch {
      email.value = ''
      failed.value = true
    } finally {
      loading.value = false
    }
  }

  /** Runs a call of which only one may be under way; false when it failed, which has been toasted. */
  async function run(call: () => Promise<void>): Promise<boolean> {
    busy.value = true
    try {
      await call()
      return true
    } catch {
      return false
    } finally {
      busy.value = false
    }
  }

  async function sendCode(): Promise<void> {
    if (!canSend.value) return
    if (!(await run(() => sendPasswordResetCode({ email: email.value })))) return
    countdown.start(RESEND_SECONDS)
    toast.showToast(translate('commonPassword.codeSent', [email.value]))
  }

  let returnTimer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(returnTimer))

  async function leave() {
    if (!(await goBack())) await relaunch(PAGE_BUYER_SHELL)
  }

  async function submit(): Promise<void> {
    if (busy.value) return
    const password = newPassword.value.trim()
    const typedCode = code.value.trim()
    if (password.length < SHORTEST_PASSWORD) return refuse('commonPassword.passwordTooShort')
    if (password !== confirmPassword.value.trim()) return refuse('commonPassword.passwordMismatch')
    if (!isDigitsOfLength(typedCode, CODE_LENGTH)) return refuse('commonPassword.codeInvalid')
    if (!(await run(() => resetPassword({ email: email.value, code: typedCode, password })))) return
    // The code is used up: another tap would only report a failure.
    busy.value = true
    toast.showToast(translate('commonPassword.success'))
    // The backend has ended all sessions of the account.
    localLogout()
    returnTimer = setTimeout(leave, RETURN_MS)
  }

  return {
    problems,
    email,
    newPassword,
    confirmPassword,
    code,
    loading,
    failed,
    /** The account has no address that a code could be sent to. */
    isEmpty: computed(() => !loading.value && !failed.value && !email.value),
    hasContent: computed(() => !loading.value && !failed.value && !!email.value),
    canSend,
    sendLabel: computed(() =>
      countdown.left.value > 0
        ? translate('commonPassword.resend', [countdown.left.value])
        : translate('commonPassword.sendCode'),
    ),
    load,
    sendCode,
    submit,
  }
}

import { ref } from 'vue'
import { sendPasswordResetCode } from '@/api/auth'
import { useActions } from '@/composables/actions/use-actions'
import { RESEND_SECONDS } from '@/composables/forms/use-code-sender'
import { useCountdown } from '@/composables/forms/use-countdown'
import { translate, type MessageKey } from '@/locale/locale'
import { showToast } from '@/platform/device/toast'
import { isEmailAddress } from '@/utils/account-checks'
import type { LoginTexts } from './login-fields'

/** Sends who has forgotten the password a code, and leads to the `login-reset` panel, where it is typed. */
export function usePasswordReset(
  texts: Pick<LoginTexts, 'email' | 'password'>,
  refuse: (messageKey: MessageKey) => false,
) {
  /** The address that a code went to, while the new password is being set. */
  const resetEmail = ref('')
  const resetCodeTarget = ref('')
  const resetCodeWait = useCountdown(RESEND_SECONDS)

  const { busy: askingForReset, onForgotPassword } = useActions({
    async onForgotPassword() {
      const email = texts.email.trim()
      if (!isEmailAddress(email)) return refuse('commonLogin.errEmail')
      // Who has left the panel by mistake has a code already, and there is no other one so soon.
      if (resetCodeWait.left.value === 0 || email !== resetCodeTarget.value) {
        await sendPasswordResetCode({ email })
        resetCodeTarget.value = email
        resetCodeWait.start()
        showToast(translate('commonLogin.resetSent', [email]))
      }
      resetEmail.value = email
    },
  })

  function onResetEnd(isReset: boolean): void {
    resetEmail.value = ''
    texts.password = ''
    // The code is used up.
    if (isReset) resetCodeTarget.value = ''
  }

  return {
    resetEmail,
    askingForReset,
    onForgotPassword,
    onResetEnd,
    /** What a reload must not lose. */
    resetDraft: { resetEmail, resetCodeTarget, resetCodeSentAt: resetCodeWait.startedAt },
  }
}

/*
 * Takes a login form to a session: consent is checked first, then the fields, and no request goes
 * out until both pass. The tokens that come back are handed on to complete the login. Errors
 * thrown by the request or by that last step end in a result that is not ok, so they don't reach
 * the caller.
 */
import { ApiError } from '@/api/api-error'
import { loginByEmail, loginByPhone, registerAccount, type AuthTokens } from '@/api/auth'
import {
  CONSENT_AGREED,
  CONSENT_VIEW_POLICY,
  openConsentDialog,
  privacyConsent,
} from '@/stores/privacy-consent'
import type { LoginResult } from '@/utils/account-checks'
import { checkLoginForm, type LoginForm } from './check-login-form'
import { completeLogin } from './complete-login'
import { LOGIN_TAB_REGISTER, ROLE_SUPPLIER } from './login-fields'

function requestSession(form: LoginForm): Promise<AuthTokens> {
  // Suppliers sign in by phone whatever `mode` says, so this test has to come before the one for
  // registering.
  if (form.role === ROLE_SUPPLIER)
    return loginByPhone({ phone: form.phone.trim(), code: form.smsCode.trim() })
  // The password goes as typed, while spaces around the address and the captcha are cut.
  const account = {
    email: form.email.trim(),
    password: form.password,
    captchaId: form.captchaId,
    captchaCode: form.captcha.trim(),
  }
  if (form.mode !== LOGIN_TAB_REGISTER) return loginByEmail(account)
  return registerAccount({
    ...account,
    nickname: form.nickname.trim(),
    emailCode: form.emailCode.trim(),
  })
}

/** Signs in or up; `redirect` gives the page that asked for it. */
export function useLoginSubmit(redirect: () => string) {
  async function submitLogin(form: LoginForm): Promise<LoginResult> {
    if (privacyConsent.value !== CONSENT_AGREED) {
      openConsentDialog(CONSENT_VIEW_POLICY)
      // Not ok with an empty key: no field is wrong, and the dialog has just been opened.
      return { ok: false, errorKey: '' }
    }
    const errorKey = checkLoginForm(form)
    if (errorKey) return { ok: false, errorKey }
    try {
      const tokens = await requestSession(form)
      const { token, refreshToken, accessExpiresAt, refreshExpiresAt } = tokens
      await completeLogin(token, refreshToken, accessExpiresAt, refreshExpiresAt, redirect())
      return { ok: true, errorKey: '' }
    } catch (error) {
      if (!(error instanceof ApiError)) console.error(error)
      return { ok: false, errorKey: '' }
    }
  }

  return { submitLogin }
}

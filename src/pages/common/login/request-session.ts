/*
 * Sends the form to one of three requests: the phone login for a supplier, otherwise the email
 * login or the registration, by mode.
 */
import { loginByEmail, loginByPhone, registerAccount, type AuthTokens } from '@/api/auth'
import type { LoginForm } from './check-login-form'
import { LOGIN_TAB_REGISTER, ROLE_SUPPLIER } from './login-fields'

/** Signs in or up with what was filled in. */
export function requestSession(form: LoginForm): Promise<AuthTokens> {
  if (form.role === ROLE_SUPPLIER)
    return loginByPhone({ phone: form.phone.trim(), code: form.smsCode.trim() })
  // Shared by login and registration. The password alone goes out untrimmed, since spaces may be
  // part of it and checkLoginForm counts them.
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

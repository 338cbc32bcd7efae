/*
 * Checks a login form before it is sent and names the first problem as a message key; a table
 * leads from such a key to the field it is about. The agreement comes first. A supplier is then
 * checked by phone and SMS code alone, a buyer by email, password, captcha and, when registering,
 * the email code.
 */
import type { MessageKey } from '@/locale/locale'
import {
  CAPTCHA_LENGTH,
  CODE_LENGTH,
  isDigitsOfLength,
  isEmailAddress,
  PHONE_LENGTH,
  SHORTEST_PASSWORD,
} from '@/utils/account-checks'
import {
  LOGIN_TAB_REGISTER,
  ROLE_SUPPLIER,
  type LoginFieldKey,
  type LoginMode,
  type LoginRole,
  type LoginTexts,
} from './login-fields'

export interface LoginForm extends LoginTexts {
  role: LoginRole
  mode: LoginMode
  captchaId: string
  agreed: boolean
}

/** The field that each message is about. */
export const FIELD_OF_ERROR: Readonly<Record<string, LoginFieldKey>> = {
  'commonLogin.errPhone': 'phone',
  'commonLogin.errSmsCode': 'smsCode',
  'commonLogin.errEmail': 'email',
  'commonLogin.errPassword': 'password',
  'commonLogin.errCaptcha': 'captcha',
  'commonLogin.errCaptchaNeed': 'captcha',
  'commonLogin.errEmailCode': 'emailCode',
}

/** The message key of the first thing that is wrong, "" when the form can be sent. */
export function checkLoginForm(form: LoginForm): MessageKey {
  const { role, mode, email, password, phone, captcha, emailCode, smsCode } = form
  if (!form.agreed) return 'commonLogin.errAgree'
  if (role === ROLE_SUPPLIER) {
    // No captcha is checked on this branch: a supplier needs it to have the code sent, not to sign
    // in.
    if (!isDigitsOfLength(phone.trim(), PHONE_LENGTH)) return 'commonLogin.errPhone'
    return isDigitsOfLength(smsCode.trim(), CODE_LENGTH) ? '' : 'commonLogin.errSmsCode'
  }
  if (!isEmailAddress(email)) return 'commonLogin.errEmail'
  // Counted with its spaces, as requestSession sends the password untrimmed.
  if (password.length < SHORTEST_PASSWORD) return 'commonLogin.errPassword'
  if (captcha.trim().length !== CAPTCHA_LENGTH) return 'commonLogin.errCaptcha'
  // A plain login passes with an empty email code, because its form has no row for one.
  if (mode === LOGIN_TAB_REGISTER && !isDigitsOfLength(emailCode.trim(), CODE_LENGTH))
    return 'commonLogin.errEmailCode'
  return ''
}

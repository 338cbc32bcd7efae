/*
 * Checks which problem checkLoginForm reports for variations of one valid registration, and that
 * the first wrong field wins where several are wrong.
 */
import { expect, test } from 'vitest'
import { checkLoginForm, type LoginForm } from './check-login-form'

/**
 * Holds valid values for a buyer and a supplier alike, so a row fails only by what it changes. The
 * six spaces pass as a password because it is not trimmed.
 */
const FORM: LoginForm = {
  role: 'buyer',
  mode: 'reg',
  agreed: true,
  email: ' a@b.com ',
  password: '      ',
  nickname: '',
  phone: ' 13800138000 ',
  captchaId: 'c1',
  captcha: ' abcd ',
  emailCode: '012345',
  smsCode: '012345',
}

test.each<[Partial<LoginForm>, string]>([
  [{}, ''],
  [{ agreed: false, email: '' }, 'errAgree'],
  [{ email: '@b.com', password: '' }, 'errEmail'],
  [{ password: '12345', captcha: '' }, 'errPassword'],
  [{ captcha: 'abc ', emailCode: '' }, 'errCaptcha'],
  [{ emailCode: '12345a' }, 'errEmailCode'],
  [{ mode: 'login', emailCode: '' }, ''],
  [{ role: 'supplier', email: '', password: '', captcha: '' }, ''],
  [{ role: 'supplier', agreed: false, phone: '' }, 'errAgree'],
  [{ role: 'supplier', phone: '1380013800', smsCode: '' }, 'errPhone'],
  [{ role: 'supplier', smsCode: '01234' }, 'errSmsCode'],
])('a form with %j: %j', (change, problem) => {
  // An empty problem stays "", since && returns it before the prefix is added.
  expect(checkLoginForm({ ...FORM, ...change })).toBe(problem && `commonLogin.${problem}`)
})

/*
 * Describes the login form as data: its tabs, its roles and, for each field, the texts, keyboard,
 * autofill and extras of its row. FIELDS holds each description once, and list picks some of them
 * by key when the module loads. loginFields then chooses among the three finished lists by role
 * and mode, so the same choice returns the same array.
 */
import type { MessageKey } from '@/locale/locale'
import { CAPTCHA_LENGTH, readCode, readPhone } from '@/utils/account-checks'
import { LONGEST_NAME } from '@/utils/text-limits'

/**
 * The login draft stores the mode under these values, so a changed one would no longer match a
 * draft written before.
 */
export const LOGIN_TAB_LOGIN = 'login'
export const LOGIN_TAB_REGISTER = 'reg'
export type LoginMode = typeof LOGIN_TAB_LOGIN | typeof LOGIN_TAB_REGISTER

/**
 * The const assertion keeps the keys as literals, so that they fit LoginMode rather than widen to
 * string.
 */
export const LOGIN_TABS = [
  { key: LOGIN_TAB_LOGIN, labelKey: 'commonLogin.title' },
  { key: LOGIN_TAB_REGISTER, labelKey: 'commonLogin.tabReg' },
] as const

/**
 * Stored in the login draft as well, like the modes.
 */
export const ROLE_BUYER = 'buyer'
export const ROLE_SUPPLIER = 'supplier'
export type LoginRole = typeof ROLE_BUYER | typeof ROLE_SUPPLIER

export interface LoginRoleOption {
  key: LoginRole
  labelKey: MessageKey
  icon: string
  iconFont: string
  size: string
}

export const LOGIN_ROLES: readonly LoginRoleOption[] = [
  {
    key: ROLE_BUYER,
    labelKey: 'commonLogin.roleBuyer',
    icon: 'globe',
    iconFont: 'app',
    size: 'xs',
  },
  {
    key: ROLE_SUPPLIER,
    labelKey: 'commonLogin.roleSupplier',
    icon: 'company',
    iconFont: 'nuv',
    size: 'sm',
  },
]

/** What is typed, by field. */
export interface LoginTexts {
  email: string
  password: string
  nickname: string
  phone: string
  captcha: string
  emailCode: string
  smsCode: string
}

export type LoginFieldKey = keyof LoginTexts

export interface LoginField {
  key: LoginFieldKey
  labelKey: MessageKey
  placeholderKey: MessageKey
  /** The name of a kit icon. */
  icon?: string
  /**
   * The phone and the codes have a read function instead: a limit could cut a pasted text before
   * the part that matters is reached.
   */
  maxLength?: number
  /** Chooses the keyboard. */
  inputType: 'text' | 'email' | 'number'
  /** What the phone may fill in. */
  autocomplete: string
  /** Typed unseen. */
  password?: boolean
  /** The row shows the captcha. */
  captcha?: boolean
  /** The row has a button that sends the code. */
  sendCode?: boolean
  /** Takes what the field is for out of what was typed or pasted. */
  read?: (text: string) => string
}

/**
 * The Record type demands an entry for every key of LoginTexts, so a field added there does not
 * compile until it is described here. The key itself is left out because list adds it.
 */
const FIELDS: Record<LoginFieldKey, Omit<LoginField, 'key'>> = {
  email: {
    labelKey: 'common.email',
    placeholderKey: 'commonLogin.emailPlaceholder',
    icon: 'email',
    inputType: 'email',
    autocomplete: 'email',
  },
  password: {
    labelKey: 'commonLogin.password',
    placeholderKey: 'commonLogin.passwordPlaceholder',
    icon: 'lock',
    inputType: 'text',
    autocomplete: 'current-password',
    password: true,
  },
  nickname: {
    labelKey: 'commonLogin.nickname',
    placeholderKey: 'commonLogin.nicknamePlaceholder',
    icon: 'user',
    inputType: 'text',
    maxLength: LONGEST_NAME,
    autocomplete: 'nickname',
  },
  phone: {
    labelKey: 'commonLogin.phone',
    placeholderKey: 'commonLogin.phonePlaceholder',
    icon: 'phone',
    inputType: 'number',
    autocomplete: 'tel-national',
    read: readPhone,
  },
  captcha: {
    labelKey: 'commonLogin.captcha',
    placeholderKey: 'commonLogin.captchaPlaceholder',
    maxLength: CAPTCHA_LENGTH,
    inputType: 'text',
    autocomplete: 'off',
    captcha: true,
  },
  emailCode: {
    labelKey: 'commonLogin.emailCode',
    placeholderKey: 'commonLogin.emailCodePlaceholder',
    inputType: 'number',
    autocomplete: 'one-time-code',
    sendCode: true,
    read: readCode,
  },
  smsCode: {
    labelKey: 'commonLogin.smsCode',
    placeholderKey: 'commonLogin.smsCodePlaceholder',
    inputType: 'number',
    autocomplete: 'one-time-code',
    sendCode: true,
    read: readCode,
  },
}

/**
 * Rows come in the order of the arguments, which is also the order in which the keyboard's confirm
 * key moves through the form.
 */
const list = (...keys: LoginFieldKey[]): readonly LoginField[] =>
  keys.map((key) => ({ key, ...FIELDS[key] }))

const SIGN_IN_FIELDS = list('email', 'password', 'captcha')
/**
 * The captcha stands before the code because the button that sends the code stays off until the
 * captcha is filled.
 */
const SUPPLIER_FIELDS = list('phone', 'captcha', 'smsCode')
/**
 * Only the password row changes: "new-password" tells a password manager to offer a fresh password
 * instead of a stored one. The sign-in list keeps "current-password".
 */
const REGISTER_FIELDS = list('email', 'password', 'nickname', 'captcha', 'emailCode').map(
  (field) => (field.password ? { ...field, autocomplete: 'new-password' } : field),
)

/** The rows of the form, in their order. */
export function loginFields(role: LoginRole, mode: LoginMode): readonly LoginField[] {
  // The mode is not looked at for a supplier, who gets the same three rows in either.
  if (role === ROLE_SUPPLIER) return SUPPLIER_FIELDS
  return mode === LOGIN_TAB_REGISTER ? REGISTER_FIELDS : SIGN_IN_FIELDS
}

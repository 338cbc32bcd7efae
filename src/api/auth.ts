import { optional } from '@/utils/record'
import { endpoint } from './endpoints'
import type { AuditStatus } from './vehicles'

/** Expiries are in epoch seconds. */
export const AuthTokens = {
  token: '',
  refreshToken: '',
  userId: 0,
  userType: '',
  accessExpiresAt: 0,
  refreshExpiresAt: 0,
}
export type AuthTokens = typeof AuthTokens

export const CaptchaImage = {
  captchaId: '',
  /** The source of an image element. */
  image: '',
}
export type CaptchaImage = typeof CaptchaImage

export type PermissionCode =
  'publish' | 'edit' | 'shop' | 'order_manage' | 'contract_sign' | 'service_product'

export const AuthDealerSummary = {
  id: 0,
  enterpriseName: '',
  auditStatus: 0 as AuditStatus,
  logo: '',
  avatar: '',
}
export type AuthDealerSummary = typeof AuthDealerSummary

export const AuthProfile = {
  userId: 0,
  /** "dealer", "sub_account", or the type of a buyer's account. */
  userType: '',
  email: '',
  phone: '',
  nickname: '',
  avatar: '',
  status: 0,
  permissions: ['' as PermissionCode],
  position: '',
  ...optional({
    /** The merchant behind a dealer-side account. */
    dealer: AuthDealerSummary,
  }),
}
export type AuthProfile = typeof AuthProfile

/** The id of the last captcha and what the user read in it. */
export interface CaptchaAnswer {
  captchaId: string
  captchaCode: string
}

export interface EmailLoginRequest extends CaptchaAnswer {
  email: string
  password: string
}

export interface RegisterRequest extends CaptchaAnswer {
  email: string
  password: string
  nickname: string
  emailCode: string
}

export interface PhoneLoginRequest {
  phone: string
  code: string
}

export interface SendEmailCodeRequest extends CaptchaAnswer {
  email: string
  /** What the code will confirm: a registration, or the deletion of the account. */
  scene: 'register' | 'cancel'
}

export interface SendSmsCodeRequest extends CaptchaAnswer {
  phone: string
  /** What it confirms, where that is no sign-in. */
  scene?: 'cancel'
}

export interface ForgotPasswordRequest {
  email: string
}

export interface ResetPasswordRequest {
  email: string
  code: string
  password: string
}

export interface RefreshTokenRequest {
  refreshToken: string
}

export interface AuthEndpoints {
  'GET /common/auth/captcha': { reply: CaptchaImage }
  'POST /common/auth/send-email-code': { body: SendEmailCodeRequest }
  'POST /common/auth/send-sms-code': { body: SendSmsCodeRequest }
  'POST /common/auth/email-login': { body: EmailLoginRequest; reply: AuthTokens }
  'POST /common/auth/register': { body: RegisterRequest; reply: AuthTokens }
  'POST /common/auth/phone-login': { body: PhoneLoginRequest; reply: AuthTokens }
  'POST /common/auth/forgot-password': { body: ForgotPasswordRequest }
  'POST /common/auth/reset-password': { body: ResetPasswordRequest }
  'GET /common/auth/me': { reply: AuthProfile }
  'POST /common/auth/refresh': { body: RefreshTokenRequest; reply: AuthTokens }
  'POST /common/auth/refresh-bootstrap': { body: Record<string, never>; reply: AuthTokens }
  'POST /common/auth/logout': { body: RefreshTokenRequest }
}

export const fetchCaptcha = endpoint('GET /common/auth/captcha', CaptchaImage)
export const sendEmailCode = endpoint('POST /common/auth/send-email-code')
export const sendSmsCode = endpoint('POST /common/auth/send-sms-code')
export const loginByEmail = endpoint('POST /common/auth/email-login', AuthTokens)
export const loginByPhone = endpoint('POST /common/auth/phone-login', AuthTokens)
export const registerAccount = endpoint('POST /common/auth/register', AuthTokens)
export const sendPasswordResetCode = endpoint('POST /common/auth/forgot-password')
/** It ends all sessions of the account. */
export const resetPassword = endpoint('POST /common/auth/reset-password', undefined, {
  outlivesSession: true,
})
export const fetchAuthMe = endpoint('GET /common/auth/me', AuthProfile)

const REFRESH_TIMEOUT_MS = 8000
export const requestTokens = endpoint('POST /common/auth/refresh', AuthTokens, {
  timeout: REFRESH_TIMEOUT_MS,
})
export const requestFirstTokens = endpoint('POST /common/auth/refresh-bootstrap', AuthTokens, {
  timeout: REFRESH_TIMEOUT_MS,
})
/** The refresh token says whose session ends: somebody else may have signed in by now. */
export const reportLogout = endpoint('POST /common/auth/logout', undefined, {
  silent: true,
  anonymous: true,
  timeout: 3000,
})

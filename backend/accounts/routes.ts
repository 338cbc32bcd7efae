/*
 * Binds the addresses for sign-in, profile, deletion and blocking to the functions that do the
 * work. An entry names who may call it and, where there is input, the readers for its fields; the
 * handler then passes the values on. Refreshing and logging out are open to anyone, because an
 * expired access token leaves the caller without a user, and the refresh token by itself leads to
 * the session.
 */
import type { CaptchaAnswer } from '../../src/api/auth'
import { notAllowed } from '../core/failures'
import { oneOf, optional, paging, textUpTo, text, whole, type Fields } from '../core/readers'
import { route } from '../core/route'
import { anyone, signedIn } from '../core/who'
import { fileOf } from '../files/keys'
import { blockedUsers, blockUser, unblockUser } from './blocks'
import { checkCaptcha, createCaptcha } from './captcha'
import { sendCode } from './codes'
import { checkDeletion, deleteAccount } from './deletion'
import { profileOf, updateProfile, userStats } from './profile'
import { createTokens, endSignIn, refreshTokens } from './sessions'
import {
  emailAddress,
  hasAccount,
  personName,
  phoneNumber,
  refuseTakenEmail,
  register,
  resetPassword,
  signInByEmail,
  signInByPhone,
} from './sign-in'

/**
 * Sets only the upper limit. The shortest length is checked where a password is newly chosen, in
 * register and resetPassword, so signing in with too short a one simply fails as wrong.
 */
const password = textUpTo(200)
/**
 * Spread into the body of the routes that ask for a captcha, so that checkCaptcha can be given the
 * whole body.
 */
const captcha: Fields<CaptchaAnswer> = { captchaId: text, captchaCode: text }

export const accountRoutes = [
  route('GET /common/auth/captcha', anyone, (call) => createCaptcha(call)),
  route(
    'POST /common/auth/send-email-code',
    anyone,
    { email: emailAddress, scene: oneOf('register', 'cancel'), ...captcha },
    (call) => {
      const { email, scene } = call.body
      // Comes first, so that nobody learns whether an address is taken without having solved a
      // captcha.
      checkCaptcha(call, call.body)
      // A code for 'register' goes only to an address without an account, one for 'cancel' only to
      // the caller's own. A guest has no email to compare, so a guest's 'cancel' is refused as
      // well.
      if (scene === 'register') refuseTakenEmail(call, email)
      else if (call.user?.email !== email) throw notAllowed()
      sendCode(call, email, scene)
    },
  ),
  route(
    'POST /common/auth/send-sms-code',
    anyone,
    { phone: phoneNumber, scene: optional(oneOf('cancel')), ...captcha },
    (call) => {
      // The sign-in form keeps the captcha after a code was sent, for the next one.
      checkCaptcha(call, call.body, { servesAgain: true })
      // The scene is only a label here: the code is sent under 'phone' either way, which is what
      // both signInByPhone and deleteAccount take.
      const { phone, scene } = call.body
      // It signs in as well: to anybody but its owner it is a code for that.
      sendCode(call, phone, 'phone', { namedAs: call.user?.phone === phone ? scene : undefined })
    },
  ),
  route(
    'POST /common/auth/email-login',
    anyone,
    { email: emailAddress, password, ...captcha },
    (call) => {
      // Stands before the password check, which costs a scrypt run for an address that has a
      // password.
      checkCaptcha(call, call.body)
      return signInByEmail(call, call.body.email, call.body.password)
    },
  ),
  route(
    'POST /common/auth/register',
    anyone,
    { email: emailAddress, password, nickname: personName, emailCode: text, ...captcha },
    (call) => {
      // The captcha is checked once, here; register looks at the email code itself, before hashing
      // the password and again inside its transaction.
      checkCaptcha(call, call.body)
      return register(call, call.body)
    },
  ),
  route('POST /common/auth/phone-login', anyone, { phone: phoneNumber, code: text }, (call) =>
    signInByPhone(call, call.body.phone, call.body.code),
  ),
  // Unlike a registration, this does not tell whether an address has an account.
  route('POST /common/auth/forgot-password', anyone, { email: emailAddress }, (call) =>
    sendCode(call, call.body.email, 'password', {
      send: hasAccount(call, call.body.email),
    }),
  ),
  route(
    'POST /common/auth/reset-password',
    anyone,
    { email: emailAddress, code: text, password },
    (call) => resetPassword(call, call.body),
  ),
  route('GET /common/auth/me', signedIn, (call) => profileOf(call)),
  route('POST /common/auth/refresh', anyone, { refreshToken: text }, (call) =>
    refreshTokens(call, call.body.refreshToken),
  ),
  route('POST /common/auth/refresh-bootstrap', signedIn, (call) =>
    createTokens(call, call.user.id, call.user.signIn),
  ),
  route('POST /common/auth/logout', anyone, { refreshToken: text }, (call) =>
    endSignIn(call, call.body.refreshToken),
  ),

  route('GET /user/stats', signedIn, (call) => userStats(call)),
  route(
    'PUT /user/profile',
    signedIn,
    { nickname: personName, avatar: fileOf, position: optional(textUpTo(60)) },
    (call) => updateProfile(call, call.body),
  ),
  route('GET /user/account/cancel-check', signedIn, (call) => checkDeletion(call)),
  route('POST /user/account/cancel', signedIn, { smsCode: text, emailCode: text }, (call) =>
    deleteAccount(call, call.body),
  ),

  route('GET /common/im/blacklist', signedIn, paging, (call) => blockedUsers(call, call.query)),
  route('POST /common/im/blacklist', signedIn, { targetUserId: whole }, (call) =>
    blockUser(call, call.body.targetUserId),
  ),
  route('DELETE /common/im/blacklist/:userId', signedIn, (call) =>
    unblockUser(call, call.params.userId),
  ),
]

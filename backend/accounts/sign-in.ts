import type { AuthTokens, RegisterRequest, ResetPasswordRequest } from '../../src/api/auth'
import type { Backend } from '../core/backend'
import { Failure, refusal } from '../core/failures'
import { textUpTo, type Reader } from '../core/readers'
import type { Call } from '../core/route'
import { plainFigures } from '../core/spelling'
import { texts } from '../core/texts'
import type { UserType } from '../core/who'
import { checkCode, takeCode } from './codes'
import { hashPassword, isPassword } from './passwords'
import { createTokens, endSessions } from './sessions'
import { createUser, USER_FROZEN } from './users'

interface Account {
  id: number
  password: string
  status: number
  type: UserType
}

export const emailAddress: Reader<string> = (value, name) => {
  const address = plainFigures(textUpTo(254)(value, name)).trim()
  // On a Russian keyboard, a comma comes easily in place of the point.
  if (!/^[^@\s,]+@[^@\s,]+$/.test(address))
    throw refusal(
      '请输入有效的邮箱地址',
      'Enter a valid email address',
      'Введите корректный адрес почты',
    )
  return address
}

export const phoneNumber: Reader<string> = (value, name) => {
  const number = plainFigures(textUpTo(20)(value, name)).trim()
  if (!/^\d{11}$/.test(number))
    throw refusal(
      '请输入 11 位手机号',
      'Enter an 11-digit phone number',
      'Введите номер телефона из 11 цифр',
    )
  return number
}

/** Whoever is certified as the contact of a company goes by that name, too. */
export const personName = textUpTo(60)

/** A phone number as others may see it. */
export const maskPhone = (phone: string): string => phone.replace(/^(\d{3})\d+(\d{4})$/, '$1****$2')

/** Certified dealers who still go by their masked number get the name that they were certified with. */
export const nameCertifiedDealers = ({ db }: Backend): void =>
  void db.run(
    `update users set nickname = trim(dealers.contactName) from dealers
     where dealers.id = dealerId and type = 'dealer' and auditStatus = 1 and trim(dealers.contactName) <> ''
       and nickname = substr(phone, 1, 3) || '****' || substr(phone, -4)`,
  )

const SHORTEST_PASSWORD = 6

/** What the client reads as "the account is disabled". */
const DISABLED = 430

const accountByEmail = ({ db }: Call, email: string) =>
  db.one<Account>('select id, password, status, type from users where email = :email', { email })

export const accountByPhone = ({ db }: Call, phone: string) =>
  db.one<Account>('select id, password, status, type from users where phone = :phone', { phone })

export const hasAccount = (call: Call, email: string) => accountByEmail(call, email) !== undefined

const FROZEN = texts(
  '账号已被冻结，请联系客服',
  'Your account has been frozen. Please contact support',
  'Аккаунт заблокирован. Обратитесь в поддержку',
)
/** Staff are shut out by their own shop, where support can do nothing. */
const STAFF_DISABLED = texts(
  '账号已被店铺停用，请联系店东',
  'The shop has disabled your account. Please contact its owner',
  'Магазин отключил ваш аккаунт. Обратитесь к владельцу',
)

function refuseFrozen({ status, type }: Account): void {
  if (status === USER_FROZEN)
    throw new Failure(DISABLED, type === 'sub_account' ? STAFF_DISABLED : FROZEN)
}

function checkNewPassword(password: string): void {
  if (password.length < SHORTEST_PASSWORD)
    throw refusal(
      '密码至少 6 位',
      'Password must be at least 6 characters',
      'Пароль: не менее 6 символов',
    )
}

export async function signInByEmail(
  call: Call,
  email: string,
  password: string,
): Promise<AuthTokens> {
  const checked = accountByEmail(call, email)?.password
  const isRight = checked && (await isPassword(password, checked))
  // Meanwhile the account may have been frozen, or have got another password.
  const account = accountByEmail(call, email)
  if (!isRight || account?.password !== checked)
    throw refusal('邮箱或密码错误', 'Wrong email or password', 'Неверный адрес почты или пароль')
  refuseFrozen(account)
  return createTokens(call, account.id)
}

export function refuseTakenEmail(call: Call, email: string): void {
  if (hasAccount(call, email))
    throw refusal(
      '该邮箱已注册，请直接登录',
      'This email already has an account. Please sign in',
      'Этот адрес уже зарегистрирован. Войдите в аккаунт',
    )
}

export async function register(call: Call, request: RegisterRequest): Promise<AuthTokens> {
  const { db, lang } = call
  const { email, nickname } = request
  checkNewPassword(request.password)
  refuseTakenEmail(call, email)
  checkCode(call, email, 'register', request.emailCode)
  const password = await hashPassword(request.password)
  return db.transaction(() => {
    refuseTakenEmail(call, email)
    takeCode(call, email, 'register', request.emailCode)
    const name = nickname || email.split('@')[0]!
    const id = createUser(call, { type: 'foreign_buyer', email, password, nickname: name, lang })
    return createTokens(call, id)
  })
}

/** A phone number that is not known yet becomes a dealer, whom the platform has still to certify. */
export function signInByPhone(call: Call, phone: string, code: string): AuthTokens {
  takeCode(call, phone, 'phone', code)
  const account = accountByPhone(call, phone)
  if (account) refuseFrozen(account)
  const id =
    account?.id ??
    createUser(call, { type: 'dealer', phone, nickname: maskPhone(phone), lang: call.lang })
  return createTokens(call, id)
}

/** Sets a new password and signs the user out everywhere. */
export async function resetPassword(
  call: Call,
  { email, code, password: newPassword }: ResetPasswordRequest,
): Promise<void> {
  checkNewPassword(newPassword)
  checkCode(call, email, 'password', code)
  const password = await hashPassword(newPassword)
  call.db.transaction(() => {
    takeCode(call, email, 'password', code)
    const account = accountByEmail(call, email)
    if (!account) return
    refuseFrozen(account)
    call.db.update('users', account.id, { password })
    endSessions(call, account.id, 'password')
  })
}

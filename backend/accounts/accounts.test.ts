/*
 * Exercises the account API from the outside: signing up, signing in by mail or phone, captchas,
 * one-time codes, password resets and token renewal. Each test starts a backend of its own, sends
 * requests through a guest or a client bound to a token, and reads sent codes back with lastCode.
 * Captchas and codes are spent by use and codes need a pause between them, so the order of calls
 * matters, and world.pass moves the clock where a wait or an expiry is tested.
 */
import { expect, test } from 'vitest'
import type { AuthTokens } from '../../src/api/auth'
import type { Call } from '../core/route'
import { createBackend } from '../server'
import { CAPTCHA, startWorld, type World } from '../testing/world'
import { checkCaptcha, createCaptcha } from './captcha'
import { drawCaptcha } from './captcha-picture'
import { setFrozen } from './freeze'
import { hashPassword } from './passwords'
import { signInByEmail } from './sign-in'

const EMAIL = 'nina@example.com'
const PASSWORD = 'secret 1'

/**
 * Joins the known answer in CAPTCHA with the id of a captcha issued just now. The id comes last so
 * that nothing in CAPTCHA can replace it.
 */
const freshCaptcha = async ({ guest }: World) => {
  const { captchaId } = await guest('GET /common/auth/captcha')
  return { ...CAPTCHA, captchaId }
}

/**
 * Runs the whole sign-up and returns its tokens. The code is looked up under the plain address, so
 * this succeeds only if the backend drops the invisible marks around it.
 */
async function register(world: World) {
  const { guest, lastCode } = world
  const scene = 'register'
  // As some apps copy it, with marks that nobody sees.
  const email = `\u202a${EMAIL}\u202c`
  await guest('POST /common/auth/send-email-code', {
    email,
    scene,
    ...(await freshCaptcha(world)),
  })
  // The code exists only once the request above is answered, so lastCode must not be read earlier.
  return guest('POST /common/auth/register', {
    email,
    password: PASSWORD,
    nickname: 'Nina',
    emailCode: lastCode(EMAIL),
    ...(await freshCaptcha(world)),
  })
}

/**
 * Each try brings a new captcha, so a refusal speaks of the password and not of a captcha that an
 * earlier try used up.
 */
const emailLogin = async (world: World, password: string) =>
  world.guest('POST /common/auth/email-login', {
    email: EMAIL,
    password,
    ...(await freshCaptcha(world)),
  })

test('a buyer signs up with a mailed code, and in with the password', async () => {
  const world = await startWorld()
  const { token } = await register(world)
  const profile = await world.withToken(token)('GET /common/auth/me')
  expect(profile).toMatchObject({ userType: 'foreign_buyer', email: EMAIL, nickname: 'Nina' })
  // A buyer has no shop, whether the reply says so with null or by leaving the field out.
  expect(profile.dealer ?? null).toBeNull()

  await expect(emailLogin(world, 'wrong')).rejects.toMatchObject({
    message: 'Wrong email or password',
  })
  // The failed try just before must not keep the right password from working.
  const signedIn = await emailLogin(world, PASSWORD)
  expect(signedIn.userId).toBe(profile.userId)
  await expect(register(world)).rejects.toMatchObject({ code: 409 })
})

test('no code is sent to an address with a comma in place of the point', async () => {
  const world = await startWorld()
  const scene = 'register'
  // The const assertion keeps the scene as the literal that the endpoint's type asks for, not a
  // plain string.
  const mistyped = { email: 'nina@example,com', scene, ...(await freshCaptcha(world)) } as const
  await expect(world.guest('POST /common/auth/send-email-code', mistyped)).rejects.toMatchObject({
    message: 'Enter a valid email address',
  })
})

test('an unknown phone number becomes a dealer whom nobody has certified', async () => {
  const world = await startWorld()
  const phone = '13912345678'
  const captcha = await freshCaptcha(world)
  await world.guest('POST /common/auth/send-sms-code', { phone, ...captcha })
  const wrong = { phone, code: '000000' }
  // The miss counts as one of the five tries and leaves the code valid for the sign-in below.
  await expect(world.guest('POST /common/auth/phone-login', wrong)).rejects.toMatchObject({
    code: 409,
  })
  // Swaps each figure for its Arabic counterpart, so 139 becomes ١٣٩. The code was stored under
  // the Latin number, so the sign-in works only if both phone and code are turned back before they
  // are compared.
  const inArabic = (figures: string) =>
    figures.replace(/\d/g, (figure) => '٠١٢٣٤٥٦٧٨٩'[Number(figure)]!)
  const { token } = await world.guest('POST /common/auth/phone-login', {
    phone: inArabic(phone),
    code: inArabic(world.lastCode(phone)),
  })
  const profile = await world.withToken(token)('GET /common/auth/me')
  expect(profile.userType).toBe('dealer')
  expect(profile.dealer).toBeUndefined()

  // The form keeps the captcha for the next code, which a minute must part from the last.
  const again = () => world.guest('POST /common/auth/send-sms-code', { phone, ...captcha })
  // The sign-in has emptied the code but kept its row, and the time in that row still holds back
  // the next one.
  await expect(again()).rejects.toMatchObject({ code: 409 })
  // The successful sign-in has cleared the wrong try, so the plain wait of one minute applies and
  // 60 seconds are just enough.
  world.pass(60)
  await again()
})

test('a wrong captcha is refused and used up', async () => {
  const world = await startWorld()
  const { captchaId } = await world.guest('GET /common/auth/captcha')
  const send = (captchaCode: string) =>
    world.guest('POST /common/auth/send-email-code', {
      email: EMAIL,
      scene: 'register',
      captchaId,
      captchaCode,
    })
  await expect(send('XXXX')).rejects.toMatchObject({ code: 409 })
  // This answer is right, but the wrong one before it has deleted the captcha. That deletion has
  // to outlast the refusal of its own request, or guessing could go on with the same picture.
  await expect(send(CAPTCHA.captchaCode)).rejects.toMatchObject({ code: 409 })
})

test('a captcha that may serve again does so for a few codes', async () => {
  const world = await startWorld()
  const captcha = await freshCaptcha(world)
  const send = (line: number) =>
    world.guest('POST /common/auth/send-sms-code', { phone: `1391234567${line}`, ...captcha })
  // Each line is another phone number, so the minute between two codes does not get in the way,
  // and the captcha has now served 4 times.
  for (const line of [1, 2, 3, 4]) await send(line)
  // Refused because this number got its code a moment ago. The refusal also takes back the count
  // on the captcha, which stays at 4, so the next send is the fifth and last and the one after it
  // fails on the captcha.
  await expect(send(4)).rejects.toMatchObject({ code: 409 })
  await send(5)
  await expect(send(6)).rejects.toMatchObject({ message: 'Wrong captcha, please try again' })
})

test('strangers who guess without pause keep nobody from signing in with a code of their own', async () => {
  const world = await startWorld()
  const phone = '13800000001'
  await world.guest('POST /common/auth/send-sms-code', { phone, ...(await freshCaptcha(world)) })
  const code = world.lastCode(phone)
  // Chosen against the real code, so that the guess is certain to be wrong.
  const wrong = code === '111111' ? '222222' : '111111'
  // Goes through the server itself, since tries are counted by the network address of the caller.
  // Returns the code in the reply's body, where 0 means success.
  const signInFrom = async (remoteAddress: string, tried: string) => {
    const url = '/api/common/auth/phone-login'
    const payload = { phone, code: tried }
    return (await world.server.inject({ method: 'POST', url, remoteAddress, payload })).json().code
  }

  // The first five misses fill the count that all strangers share. The other fifteen are refused
  // without being counted, and the count of the address that asked for the code stays at 0.
  for (let stranger = 0; stranger < 20; stranger++)
    expect(await signInFrom(`203.0.113.${stranger}`, wrong)).toBe(409)
  // One more address gains them nothing.
  expect(await signInFrom('203.0.113.20', code)).toBe(409)
  // Four misses leave the asker one of five tries, which the right code then uses.
  for (let slip = 0; slip < 4; slip++) expect(await signInFrom('127.0.0.1', wrong)).toBe(409)
  expect(await signInFrom('127.0.0.1', code)).toBe(0)
})

// The wait is 2 to the power of the wrong tries divided by 5 and rounded down, in minutes and at
// most 10. Tries add up over successive codes until a right one clears them.
test('a code holds for five tries, and whoever goes on guessing waits ever longer for the next', async () => {
  const world = await startWorld()
  const email = 'alexey@example.com'
  const send = () => world.guest('POST /common/auth/forgot-password', { email })
  const reset = (code: string) =>
    world.guest('POST /common/auth/reset-password', { email, code, password: 'new secret' })
  async function guess(times: number) {
    // Read anew on each call, because every code sent replaces the one before.
    const wrong = world.lastCode(email) === '111111' ? '222222' : '111111'
    for (let count = 0; count < times; count++) await expect(reset(wrong)).rejects.toBeTruthy()
  }
  /** Whether the next code can be had then, and not before. */
  async function waits(minutes: number) {
    // One second short of the wait must still be refused. For one minute that is 59 seconds, of
    // which the remainder rounds up to a full minute left.
    world.pass(minutes * 60 - 1)
    await expect(send()).rejects.toMatchObject({ code: 409 })
    world.pass(1)
    await send()
  }

  await send()
  await guess(3)
  // Three misses are less than one code's worth, so the wait is 2 to the power of 0, one minute.
  // They are carried over to the new code.
  await waits(1)
  await guess(1)
  // The right code clears all 4 misses, 3 carried over and 1 new. Otherwise the 5 counted next
  // would make 9.
  await reset(world.lastCode(email))

  await waits(1)
  // Only the first 5 of these 9 count, since a code with no tries left is dead. That is why even
  // the right code fails next, and why the wait is 2 minutes and no more.
  await guess(9)
  await expect(reset(world.lastCode(email))).rejects.toMatchObject({ code: 409 })
  await waits(2)
  // 5 carried over and 4 new make 9, still one full five, so the wait stays at 2 minutes. With the
  // next 4 it is 13, two full fives, and the wait becomes 4.
  await guess(4)
  await waits(2)
  await guess(4)
  await waits(4)
  await reset(world.lastCode(email))
  await waits(1)
  // The clock has been set back since.
  world.backend.db.run('update codes set sentAt = sentAt + :day', { day: 86_400_000 })
  // The last code now seems to be sent a day ahead. Such a row must not hold anyone back until the
  // clock has caught up, and the new code puts the present time in its place.
  await send()
  await waits(1)
})

test('a password reset ends every session of its user and says why', async () => {
  const world = await startWorld()
  // A session of somebody else, which must outlive the reset.
  const stranger = world.signIn('timur@example.com')
  const { token } = await register(world)
  await world.guest('POST /common/auth/forgot-password', { email: EMAIL })
  await world.guest('POST /common/auth/reset-password', {
    email: EMAIL,
    code: world.lastCode(EMAIL),
    password: 'another one',
  })
  const client = world.withToken(token)
  const ended = { code: 401, reason: 'password' }
  await expect(client('GET /common/auth/me')).rejects.toMatchObject(ended)
  // What a guest may read stays open.
  await client('GET /common/auth/captcha')
  await emailLogin(world, 'another one')
  await stranger('GET /common/auth/me')
})

test('whoever signs in at the moment at which the password is reset or the account frozen stays out', async () => {
  const world = await startWorld()
  const { backend } = world
  const signIn = () => signInByEmail(backend as Call, 'alexey@example.com', 'velmor2026')
  const { userId } = await signIn()
  // The password is still being checked.
  const [frozen] = [signIn(), setFrozen(backend, userId, true)]
  await expect(frozen).rejects.toMatchObject({ code: 430 })
  setFrozen(backend, userId, false)
  // Hashed beforehand, so that the update below can follow the start of the sign-in without an
  // await in between.
  const password = await hashPassword('another one')
  const [reset] = [signIn(), backend.db.update('users', userId, { password })]
  await expect(reset).rejects.toMatchObject({ code: 409 })
})

test('tokens are renewed; a refresh token in other hands ends the sign-in', async () => {
  const world = await startWorld()
  const first = await register(world)
  const refresh = ({ token, refreshToken }: AuthTokens) =>
    world.withToken(token)('POST /common/auth/refresh', { refreshToken })

  // The expiry is in seconds and the clock in milliseconds, hence the division. This lands exactly
  // on the expiry, when the token must already be refused.
  world.pass(first.accessExpiresAt - world.backend.clock.now() / 1000)
  const expired = world.withToken(first.token)
  await expect(expired('GET /common/brands')).rejects.toMatchObject({ code: 401 })
  await expect(expired('GET /common/auth/me')).rejects.toMatchObject({ code: 401 })

  // Renewal has to work with an access token that has run out, since that is when an app needs it.
  const second = await refresh(first)
  // The reply may have been lost, so the old one still works for a moment.
  await refresh(first)
  // Tokens for an access token alone belong to the same sign-in.
  const third = await world.withToken(second.token)('POST /common/auth/refresh-bootstrap', {})
  // Two minutes are past the time of grace for the old refresh token. Using it now counts as a
  // sign of theft and ends the whole sign-in, so the newer tokens fail too.
  world.pass(120)
  await expect(refresh(first)).rejects.toMatchObject({ code: 401, reason: 'security' })
  for (const tokens of [second, third])
    await expect(refresh(tokens)).rejects.toMatchObject({ code: 401, reason: 'security' })
})

test('every letter and figure of a captcha can be seen', () => {
  for (const character of 'ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789') {
    // The picture is a data address with its content in base64 after the comma. A character
    // without strokes would leave an empty path, which is what the next line looks for.
    const picture = atob(drawCaptcha(character).split(',')[1]!)
    // The character is compared along with the result, so that a failure names it.
    expect([character, picture.includes('d=""')]).toEqual([character, false])
  }
})

// Each row has the captcha as set and ways to type it: letters of mixed case, Cyrillic lookalikes,
// and wide, Arabic or Persian figures, one with an invisible direction mark.
test.each([
  ['test', ['test', 'TEST', 'тЕsт']],
  ['abekmhopctyx', ['АВЕКМНОРСТУХ', 'авекмнорстух']],
  ['a234', ['А２３４', 'а٢٣٤\u200f', 'a۲۳۴']],
])('the captcha %s may be typed as %j', async (captcha, answers) => {
  const { backend, server } = await createBackend({ stateFolder: undefined, captcha })
  const { captchaId } = createCaptcha(backend)
  // One captcha serves all answers of a row, at most three and so below its limit of five. A wrong
  // answer throws, so no expect is needed.
  for (const captchaCode of answers)
    checkCaptcha(backend, { captchaId, captchaCode }, { servesAgain: true })
  await server.close()
})

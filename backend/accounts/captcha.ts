import { randomInt } from 'node:crypto'
import type { CaptchaAnswer, CaptchaImage } from '../../src/api/auth'
import type { Backend } from '../core/backend'
import { MINUTE } from '../core/clock'
import { refusal } from '../core/failures'
import { randomKey } from '../core/secrets'
import { inLatin, plainFigures } from '../core/spelling'
import { CAPTCHA_CHARACTERS, drawCaptcha } from './captcha-picture'

export const captchaSchema = `
  create table captchas (
    id text primary key, answer text, madeAt integer,
    -- How many codes were sent for it.
    served integer default 0
  ) without rowid;
`

const LENGTH = 4
const VALID_MS = 10 * MINUTE * 1000
const MOST_SERVED = 5

const randomAnswer = () =>
  Array.from(
    { length: LENGTH },
    () => CAPTCHA_CHARACTERS[randomInt(CAPTCHA_CHARACTERS.length)],
  ).join('')

export function createCaptcha({ clock, db, settings }: Backend): CaptchaImage {
  const answer = (settings.captcha ?? randomAnswer()).toUpperCase()
  const captchaId = randomKey()
  const now = clock.now()
  db.run('delete from captchas where madeAt < :oldest', { oldest: now - VALID_MS })
  db.insert('captchas', { id: captchaId, answer, madeAt: now })
  return { captchaId, image: drawCaptcha(answer) }
}

/** Who has just written his name in Russian goes on typing in Cyrillic what he sees in the picture. */
const readAnswer = (typed: string) =>
  inLatin(plainFigures(typed).normalize('NFKC').trim().toLowerCase()).toUpperCase()

/**
 * Refuses a wrong answer. A captcha is used up by its first answer, unless it was right and may serve again: a few
 * times, not counting calls that are refused after all.
 */
export function checkCaptcha(
  { clock, db }: Backend,
  { captchaId, captchaCode }: CaptchaAnswer,
  { servesAgain = false } = {},
): void {
  const captcha = db.one<{ answer: string; madeAt: number; served: number }>(
    'select answer, madeAt, served from captchas where id = :captchaId',
    { captchaId },
  )
  const isRight =
    captcha !== undefined &&
    captcha.madeAt > clock.now() - VALID_MS &&
    captcha.served < MOST_SERVED &&
    captcha.answer === readAnswer(captchaCode)
  if (!isRight || !servesAgain)
    db.afterwards(() => db.run('delete from captchas where id = :captchaId', { captchaId }))
  else db.run('update captchas set served = served + 1 where id = :captchaId', { captchaId })
  if (!isRight)
    throw refusal(
      '图形验证码错误，请重试',
      'Wrong captcha, please try again',
      'Неверный код с картинки, попробуйте ещё раз',
    )
}

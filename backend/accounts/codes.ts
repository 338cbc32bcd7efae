import { randomInt } from 'node:crypto'
import type { Backend } from '../core/backend'
import { DAY, MINUTE } from '../core/clock'
import { refusal } from '../core/failures'
import type { Call } from '../core/route'
import { plainFigures } from '../core/spelling'
import { fill, texts, type Texts } from '../core/texts'
import { sendOut } from '../outbox/messages'

/** What a code confirms. */
export type CodeScene = 'register' | 'cancel' | 'password' | 'phone'

export const codesSchema = `
  create table codes (
    target text collate nocase, scene text, code text, sentAt integer,
    -- The network address that has asked for it.
    askedFrom text,
    -- Wrong ones: from there, from all others, and of the codes before it since the last right one.
    tries integer default 0, strangersTries integer default 0, earlierTries integer default 0,
    primary key (target, scene)
  ) without rowid;
`

const VALID_MINUTES = 10
/** Of whoever has asked for the code, and again of all others together: they cannot use up the tries of its owner. */
const MOST_TRIES = 5
/** Not more, since a stranger's guesses hold up the owner as well. */
const LONGEST_WAIT_MINUTES = 10

const SUBJECTS: Record<CodeScene, Texts> = {
  register: texts('注册验证码', 'Your sign-up code', 'Код для регистрации'),
  cancel: texts('注销账号验证码', 'Your code to delete the account', 'Код для удаления аккаунта'),
  password: texts('重置密码验证码', 'Your code to reset the password', 'Код для сброса пароля'),
  phone: texts('登录验证码', 'Your sign-in code', 'Код для входа'),
}

const BODY = texts(
  '验证码 {0}，{1} 分钟内有效，请勿告诉他人。',
  'Your code is {0}. It is valid for {1} minutes. Do not share it with anyone.',
  'Ваш код: {0}. Действует {1} минут. Никому его не сообщайте.',
)

interface CodeRow {
  code: string
  sentAt: number
  askedFrom: string
  tries: number
  strangersTries: number
  earlierTries: number
}

const codeFor = ({ db }: Backend, target: string, scene: CodeScene) =>
  db.one<CodeRow>('select * from codes where target = :target and scene = :scene', {
    target,
    scene,
  })

const allTries = ({ tries, strangersTries, earlierTries }: CodeRow) =>
  tries + strangersTries + earlierTries

/** A minute must part two codes, and twice the time for each code's worth of wrong tries: guessing must not pay. */
function refuseTooSoon(last: CodeRow, now: number): void {
  // It was sent while the clock was ahead.
  if (last.sentAt > now) return
  const wait = Math.min(2 ** Math.floor(allTries(last) / MOST_TRIES), LONGEST_WAIT_MINUTES)
  const left = Math.ceil(wait - (now - last.sentAt) / (MINUTE * 1000))
  if (left <= 0) return
  if (wait === 1)
    throw refusal(
      '发送太频繁，请稍后再试',
      'A code was sent less than a minute ago. Please wait a little',
      'Код отправлен меньше минуты назад. Подождите немного',
    )
  throw refusal(
    `验证码输错次数过多，请 ${left} 分钟后再获取`,
    `Too many wrong codes. You can get a new one in ${left} min`,
    `Слишком много неверных кодов. Новый можно получить через ${left} мин`,
  )
}

interface CodeMessage {
  /** Whether anybody lives there. */
  send?: boolean
  /** What its message says that it is for, where that is not its scene. */
  namedAs?: CodeScene
}

/** Makes a code and sends it, unless it is too soon. */
export function sendCode(
  call: Call,
  target: string,
  scene: CodeScene,
  { send = true, namedAs = scene }: CodeMessage = {},
): void {
  const { clock, db, ip, lang } = call
  const now = clock.now()
  const last = codeFor(call, target, scene)
  if (last) refuseTooSoon(last, now)
  const isForgotten = !last || now - last.sentAt > DAY * 1000
  const code = String(randomInt(1_000_000)).padStart(6, '0')
  db.run(
    `replace into codes (target, scene, code, sentAt, askedFrom, earlierTries)
     values (:target, :scene, :code, :now, :ip, :earlierTries)`,
    { target, scene, code, now, ip, earlierTries: isForgotten ? 0 : allTries(last) },
  )
  if (!send) return
  const channel = target.includes('@') ? 'email' : 'sms'
  const body = fill(BODY, code, VALID_MINUTES)[lang]
  sendOut(call, { channel, target, subject: SUBJECTS[namedAs][lang], body })
}

/** Refuses a wrong code, which counts as a try while there is one to guess. */
export function checkCode(call: Call, target: string, scene: CodeScene, code: string): void {
  const { clock, db, ip } = call
  const sent = codeFor(call, target, scene)
  const tries = sent?.askedFrom === ip ? 'tries' : 'strangersTries'
  const holds =
    sent?.code &&
    sent[tries] < MOST_TRIES &&
    clock.now() - sent.sentAt < VALID_MINUTES * MINUTE * 1000
  if (!holds || sent.code !== plainFigures(code).trim()) {
    if (holds)
      db.afterwards(() =>
        db.run(
          `update codes set ${tries} = ${tries} + 1 where target = :target and scene = :scene`,
          { target, scene },
        ),
      )
    throw refusal(
      '验证码错误或已过期',
      'The code is wrong or has expired',
      'Код неверный или срок его действия истёк',
    )
  }
}

/** Uses up a code, together with what it was asked for: in one transaction. */
export function takeCode(call: Call, target: string, scene: CodeScene, code: string): void {
  checkCode(call, target, scene, code)
  // The row stays, so that a code can be asked for but once a minute.
  call.db.run(
    `update codes set code = '', tries = 0, strangersTries = 0, earlierTries = 0
     where target = :target and scene = :scene`,
    { target, scene },
  )
}

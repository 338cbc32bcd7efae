import { USER_ACTIVE } from '../accounts/users'
import type { Backend } from '../core/backend'
import { DAY } from '../core/clock'
import { isSame, sign } from '../core/secrets'

const SECONDS_VALID = 7 * DAY

/** Counts on whenever a user is shut out, so that older signatures end with the sessions. */
const sessionsShutOut = ({ db }: Backend, userId: number): number =>
  db.one<{ total: number }>(
    'select count(*) as total from sessions where userId = :userId and endReason is not null',
    { userId },
  )!.total

const signatureOf = (backend: Backend, userId: number, expires: number) =>
  sign(backend, 'im', userId, expires, sessionsShutOut(backend, userId))

const isActive = ({ db }: Backend, userId: number): boolean =>
  db.one('select 1 from users where id = :userId and status = :active', {
    userId,
    active: USER_ACTIVE,
  }) !== undefined

/** What lets a user in at the messaging service for a week. */
export function createUserSig(backend: Backend, userId: number): string {
  const expires = Math.floor(backend.clock.now() / 1000) + SECONDS_VALID
  return `${expires}-${signatureOf(backend, userId, expires)}`
}

export function isUserSig(backend: Backend, userId: number, userSig: string): boolean {
  const [, expires, signature = ''] = /^(\d+)-(.+)$/.exec(userSig) ?? []
  return (
    Number(expires) * 1000 > backend.clock.now() &&
    isSame(signature, signatureOf(backend, userId, Number(expires))) &&
    isActive(backend, userId)
  )
}

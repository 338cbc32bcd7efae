import type { AuthTokens } from '../../src/api/auth'
import type { Backend } from '../core/backend'
import { MINUTE } from '../core/clock'
import { notSignedIn, type EndReason } from '../core/failures'
import type { Database } from '../core/database'
import type { WhoAsks } from '../core/http'
import { remember } from '../core/keep'
import { fingerprint, randomKey } from '../core/secrets'
import type { User } from '../core/who'
import { asUser, findUser, userColumns, type UserRow } from './users'

export const sessionsSchema = `
  create table sessions (
    id integer primary key,
    userId integer references users,
    -- The sign-in from which refreshes have led to this pair of tokens.
    signIn text,
    access text unique,
    refresh text unique,
    accessExpiresAt integer,
    refreshExpiresAt integer,
    used integer default 0,
    replacedAt integer default 0,
    endReason text,
    ended integer default 0
  );
  create index sessions_user on sessions (userId);
  create index sessions_signIn on sessions (signIn);
`

interface Session {
  id: number
  userId: number
  signIn: string
  accessExpiresAt: number
  refreshExpiresAt: number
  used: number
  replacedAt: number
  endReason: EndReason | null
  ended: number
}

/** Two tabs, or a client whose reply was lost, may send the same refresh token once more. */
const SECOND_USE_SECONDS = MINUTE

const seconds = ({ clock }: Backend) => Math.floor(clock.now() / 1000)

/** Signs a user in, or goes on with a sign-in. */
export function createTokens(backend: Backend, userId: number, signIn = randomKey()): AuthTokens {
  const { db, settings } = backend
  const now = seconds(backend)
  const [token, refreshToken] = [randomKey(), randomKey()]
  const accessExpiresAt = now + settings.accessSeconds
  const refreshExpiresAt = now + settings.refreshSeconds
  db.insert('sessions', {
    userId,
    signIn,
    access: fingerprint(token),
    refresh: fingerprint(refreshToken),
    accessExpiresAt,
    refreshExpiresAt,
  })
  const userType = findUser(backend, userId)!.type
  return { token, refreshToken, userId, userType, accessExpiresAt, refreshExpiresAt }
}

const sessionOf = ({ db }: Backend, refreshToken: string) =>
  db.one<Session>('select * from sessions where refresh = :refresh', {
    refresh: fingerprint(refreshToken),
  })

interface Holder extends Omit<Session, 'id' | 'userId'> {
  sessionId: number
  user: User
}

function holderOf(db: Database, access: string): Holder | undefined {
  const row = db.one<UserRow & Omit<Holder, 'user'>>(
    `select sessions.id as sessionId, signIn, accessExpiresAt, refreshExpiresAt, used, ended, endReason, ${userColumns}
     from sessions join users on users.id = sessions.userId where access = :access`,
    { access },
  )
  return row && { ...row, user: { ...asUser(row), signIn: row.signIn } }
}

/** Who holds an access token. Whose session is over is a guest from then on, and learns why where a guest is refused. */
export const whoAsks: WhoAsks = (backend, token, lang) => {
  const { db } = backend
  const access = fingerprint(token)
  const holder = remember(db, ['sessions', 'users', 'dealers'], access, () => holderOf(db, access))
  if (!holder) return {}
  const { sessionId, accessExpiresAt, refreshExpiresAt, used, ended, endReason, user } = holder
  if (ended) return { endReason: endReason ?? undefined }
  const now = seconds(backend)
  if (accessExpiresAt <= now) return { needsRefresh: refreshExpiresAt > now }
  if (!used) db.ifPossible(() => db.update('sessions', sessionId, { used: 1 }))
  if (lang && user.lang !== lang) db.ifPossible(() => db.update('users', user.id, { lang }))
  return { user }
}

/** Cuts off all open apps of a user; one that is still signed in comes back with new credentials. */
function closeSockets({ imSockets, userSockets }: Backend, userId: number): void {
  userSockets.close(userId)
  imSockets.close(userId)
}

/** Ends all sessions of a user, who is told the reason at the next call. */
export function endSessions(backend: Backend, userId: number, endReason: EndReason): void {
  const { db, domains } = backend
  db.run(
    'update sessions set ended = 1, endReason = :endReason where userId = :userId and endReason is null',
    {
      userId,
      endReason,
    },
  )
  domains.forEach((domain) => domain.shutOut?.(backend, userId))
  db.whenStored(() => closeSockets(backend, userId))
}

/** Gives a new pair for a refresh token. */
export function refreshTokens(backend: Backend, refreshToken: string): AuthTokens {
  const { db } = backend
  const session = sessionOf(backend, refreshToken)
  const now = seconds(backend)
  if (!session || session.refreshExpiresAt <= now) throw notSignedIn()
  if (session.ended) throw notSignedIn(session.endReason ?? undefined)
  if (session.replacedAt && session.replacedAt + SECOND_USE_SECONDS < now) {
    const successor = db.one(
      'select 1 from sessions where signIn = :signIn and id > :id and used',
      { ...session },
    )
    // Its successor is in use, so this one is in other hands: the whole sign-in ends.
    if (successor) return endStolen(backend, session)
  }
  db.update('sessions', session.id, { replacedAt: session.replacedAt || now })
  return createTokens(backend, session.userId, session.signIn)
}

function endStolen(backend: Backend, { signIn, userId }: Session): never {
  const { db, domains } = backend
  db.afterwards(() => {
    db.run("update sessions set ended = 1, endReason = 'security' where signIn = :signIn", {
      signIn,
    })
    // The user's other devices are still signed in and would not register anew.
    domains.forEach((domain) => domain.shutOut?.(backend, userId, signIn))
    closeSockets(backend, userId)
  })
  throw notSignedIn('security')
}

/** Signs out the sign-in to which a refresh token belongs. */
export function endSignIn(backend: Backend, refreshToken: string): void {
  const session = sessionOf(backend, refreshToken)
  if (!session) return
  const { db, userSockets } = backend
  db.run('update sessions set ended = 1 where signIn = :signIn', { signIn: session.signIn })
  // Those of the user's other devices come back at once.
  db.whenStored(() => userSockets.close(session.userId))
}

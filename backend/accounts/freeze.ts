import type { Backend } from '../core/backend'
import { endSessions } from './sessions'
import { USER_ACTIVE, USER_FROZEN } from './users'

/** Shuts an account out at once, or lets it sign in again. */
export function setFrozen(backend: Backend, userId: number, isFrozen: boolean): void {
  backend.db.update('users', userId, { status: isFrozen ? USER_FROZEN : USER_ACTIVE })
  if (isFrozen) endSessions(backend, userId, 'frozen')
}

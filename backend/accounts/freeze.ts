import type { Backend } from '../core/backend'
import { endSessions } from './sessions'
import { USER_ACTIVE, USER_FROZEN } from './users'

/** Shuts an account out at once, or lets it sign in again. */
export function setFrozen(backend: Backend, userId: number, isFrozen: boolean): void {
  backend.db.update('users', userId, { status: isFrozen ? USER_FROZEN : USER_ACTIVE })
  if (isFrozen) endSessions(backend, userId, 'frozen')
}

/** SQL for the ids of the dealers all of whose accounts are frozen: nobody is there to answer a buyer. */
export const frozenDealers = `(
  select dealerId from users as frozen where status = ${USER_FROZEN} and dealerId > 0 and not exists (
    select 1 from users where users.dealerId = frozen.dealerId and users.status = ${USER_ACTIVE}))`

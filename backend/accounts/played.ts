import type { Backend } from '../core/backend'
import { isAnyoneThere } from '../core/realtime'
import { dealerMembers, USER_ACTIVE } from './users'

const sampleUser = ({ db }: Backend, userId: number) =>
  db.one<{ dealerId: number }>('select dealerId from users where id = :userId and isSample', {
    userId,
  })

/** Whether the simulated world may act for a user at all. */
export const isPlayable = (backend: Backend, userId: number): boolean =>
  sampleUser(backend, userId) !== undefined

/**
 * Whether the simulated world acts for a user: for accounts of the sample data, as long as nobody has the app open
 * there, nor at any other account of the same dealer.
 */
export function isPlayed(backend: Backend, userId: number): boolean {
  const user = sampleUser(backend, userId)
  if (!user) return false
  const side = user.dealerId ? dealerMembers(backend, user.dealerId).map(({ id }) => id) : [userId]
  return !isAnyoneThere(backend, side)
}

/** Whether a user is one of the sample buyers as whom nobody can sign in, so that nobody else speaks for them. */
export const isExtra = ({ db }: Backend, userId: number): boolean =>
  db.one(
    `select 1 from users where id = :userId and isSample and email = '' and phone = '' and status = :active`,
    { userId, active: USER_ACTIVE },
  ) !== undefined

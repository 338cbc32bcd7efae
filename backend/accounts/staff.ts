import type { MemberPosition } from '../../src/api/sub-accounts'
import type { Backend } from '../core/backend'
import { USER_ACTIVE, USER_DELETED } from './users'

export interface StaffAccount {
  id: number
  phone: string
  nickname: string
  avatar: string
  position: MemberPosition | ''
  /** As JSON. */
  permissions: string
  status: number
  createdAt: string
}

/** The accounts that a dealer has given to staff, those that are switched off included. */
export const staffOf = ({ db }: Backend, dealerId: number): StaffAccount[] =>
  db.all(
    `select id, phone, nickname, avatar, position, permissions, status, createdAt from users
     where dealerId = :dealerId and type = 'sub_account' and status <> :gone order by id`,
    { dealerId, gone: USER_DELETED },
  )

/** Somebody of the staff stops working for a shop that goes on, while all still know who he was. */
export function endWork(backend: Backend, { id, status }: Pick<StaffAccount, 'id' | 'status'>) {
  // One that was switched off has left already.
  if (status === USER_ACTIVE)
    backend.domains.forEach((domain) => domain.memberLeaves?.(backend, id))
}

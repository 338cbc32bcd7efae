/*
 * Decides whether a signed-in user may give up an account, and then empties it. checkDeletion
 * gathers the open orders that stand in the way and names the channel for the code. deleteAccount
 * runs the same check again, takes the code and hands the user, with a dealer's staff, to
 * deleteUser. The users row itself stays, blanked and marked as deleted.
 */
import type {
  AccountCancelCheck,
  AccountCancelRequest,
  AccountCancelResult,
} from '../../src/api/account'
import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { refusal } from '../core/failures'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { removeFile } from '../files/store'
import { takeCode } from './codes'
import { endSessions } from './sessions'
import { maskPhone } from './sign-in'
import { endWork, staffOf } from './staff'
import { findUser, USER_ACTIVE, USER_DELETED } from './users'

const maskEmail = (email: string) => email.replace(/^(.).*(?=@)/, '$1***')

const isStaff = ({ type }: User) => type === 'sub_account'

/** The staff whose accounts end with that of their dealer. */
const ownStaff = (call: Call<User>): number[] =>
  call.user.type === 'dealer' && call.user.dealerId
    ? staffOf(call, call.user.dealerId).map(({ id }) => id)
    : []

/** What these accounts have still to finish before they can be deleted. */
export const openOrdersOf = (call: Call, userIds: number[]) =>
  userIds.length ? call.domains.flatMap((domain) => domain.openOrders?.(call, userIds) ?? []) : []

export function checkDeletion(call: Call<User>): AccountCancelCheck {
  const { user } = call
  // What staff sell for their shop passes on to its owner.
  const blockers = openOrdersOf(call, [user.id]).filter(
    ({ role }) => role === 'buyer' || !isStaff(user),
  )
  // Staff go together with their dealer, so their open orders hold the dealer back too. For anyone
  // but a dealer with a shop this list is empty.
  const subAccountBlockers = openOrdersOf(call, ownStaff(call))
  const bySms = !user.email
  return {
    canCancel: blockers.length + subAccountBlockers.length === 0,
    alreadyCancelled: false,
    accountType: user.type,
    verifyChannel: bySms ? 'sms' : 'email',
    maskedContact: bySms ? maskPhone(user.phone) : maskEmail(user.email),
    blockers,
    subAccountBlockers,
  }
}

/** Empties an account: what it traded stays under its id, and its address and number are free again. */
export function deleteUser(backend: Backend, id: number): void {
  const { db, domains } = backend
  // Read before the update below blanks the row: the codes and the avatar file are looked up by
  // these old values.
  const { email, phone, avatar, type } = findUser(backend, id)!
  db.run('delete from codes where target in (:email, :phone)', { email, phone })
  // The shop outlives those who have brought its pictures.
  const ownFiles = db.all<{ id: number }>(
    `select id from files
     where ownerId = :id and not isHandedOver and (key = :avatar or :type = 'foreign_buyer')`,
    { id, avatar, type },
  )
  for (const file of ownFiles) db.whenStored(() => removeFile(backend, file))
  db.update('users', id, {
    status: USER_DELETED,
    deletedAt: timeFromNow(backend),
    email: '',
    phone: '',
    password: '',
    nickname: '',
    avatar: '',
    position: '',
  })
  domains.forEach((domain) => domain.forgetUser?.(backend, id))
  endSessions(backend, id, 'cancel')
}

export function deleteAccount(
  call: Call<User>,
  { smsCode, emailCode }: AccountCancelRequest,
): AccountCancelResult {
  const { user } = call
  // Comes before the code is taken, so that a refusal over open orders does not use it up.
  const { canCancel, verifyChannel } = checkDeletion(call)
  if (!canCancel)
    throw refusal(
      '还有未完成的订单，请先处理',
      'You still have unfinished orders. Please finish them first',
      'Есть незавершённые заказы. Сначала завершите их',
    )
  // The scenes have to match those under which the routes send: 'phone' for an SMS code, even for
  // a deletion, and 'cancel' for one by email.
  if (verifyChannel === 'sms') takeCode(call, user.phone, 'phone', smsCode)
  else takeCode(call, user.email, 'cancel', emailCode)
  if (isStaff(user)) endWork(call, { id: user.id, status: USER_ACTIVE })
  // The list is complete before the first account is emptied, as ownStaff runs while the array is
  // built.
  for (const id of [user.id, ...ownStaff(call)]) deleteUser(call, id)
  return { cancelled: true, alreadyCancelled: false, cancelledAt: timeFromNow(call) }
}

/*
 * Manages the staff accounts of one shop, whose main account makes the calls. Changing and
 * removing first look the member up among the shop's own staff, which keeps other shops' people
 * out of reach. Switching off and deleting both end the person's work before the account itself is
 * touched.
 */
import type {
  SubAccount,
  SubAccountCreateRequest,
  SubAccountUpdateRequest,
} from '../../src/api/sub-accounts'
import { deleteUser, openOrdersOf } from '../accounts/deletion'
import { setFrozen } from '../accounts/freeze'
import { accountByPhone, maskPhone } from '../accounts/sign-in'
import { endWork, staffOf, type StaffAccount } from '../accounts/staff'
import { createUser, findUser, USER_FROZEN } from '../accounts/users'
import { notFound, refusal } from '../core/failures'
import { MOST_ROWS } from '../core/paging'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { pictureAddress } from '../files/keys'
import { memberReplySpeed } from '../messaging/reply-speed'

export function listMembers(call: Call<User>): SubAccount[] {
  const address = pictureAddress(call)
  // At most MOST_ROWS members are returned. The stored row is spread first, so that the opened
  // address and the parsed permissions replace its raw avatar and JSON text.
  return staffOf(call, call.user.dealerId)
    .slice(0, MOST_ROWS)
    .map((member) => ({
      ...member,
      userId: member.id,
      avatar: address(member.avatar),
      permissions: JSON.parse(member.permissions),
      ...memberReplySpeed(call, member.id),
    }))
}

/** Opens an account for somebody who signs in with that number from now on. */
export function addMember(call: Call<User>, { phone, permissions }: SubAccountCreateRequest): void {
  // One number has at most one account, so any account found here ends in a refusal. The two cases
  // differ in the advice they give.
  const account = accountByPhone(call, phone)
  // A staff account switched off by another shop gets its own message, because the general one
  // advises deleting the account, which only that shop can do.
  const isShutOut = account?.type === 'sub_account' && account.status === USER_FROZEN
  if (isShutOut && findUser(call, account.id)?.dealerId !== call.user.dealerId)
    throw refusal(
      '该手机号的账号已被另一家店铺停用，只能由该店铺删除',
      'Another shop has switched off the account with this number. Only that shop can delete it',
      'Аккаунт с этим номером отключил другой магазин. Удалить его может только тот магазин',
    )
  if (account)
    throw refusal(
      '该手机号已有账号，请换一个手机号，或先注销原账号',
      'This number already has an account. Use another one, or delete that account first',
      'У этого номера уже есть аккаунт. Укажите другой номер или сначала удалите тот аккаунт',
    )
  // The masked number serves as a name, since the request brings no other.
  createUser(call, {
    type: 'sub_account',
    phone,
    nickname: maskPhone(phone),
    dealerId: call.user.dealerId,
    permissions,
  })
}

/**
 * An id from another shop gives the same "not found" as an id that doesn't exist.
 */
function ownMember(call: Call<User>, id: number): StaffAccount {
  const member = staffOf(call, call.user.dealerId).find((member) => member.id === id)
  if (!member) throw notFound()
  return member
}

/** Changes what a member may do, and switches the account off or on again. */
export function changeMember(
  call: Call<User>,
  id: number,
  { permissions, status }: SubAccountUpdateRequest,
): void {
  const member = ownMember(call, id)
  // Permissions are written with each change, even when only the status is meant.
  call.db.update('users', id, { permissions })
  // Uses the member as read above. It runs for each request with status 0, also when the account
  // is already off.
  if (status === 0) endWork(call, member)
  // A missing or null status leaves the account alone, and so does the one it already has: 1 for a
  // member at 1 changes nothing.
  if (status !== undefined && status !== null && status !== member.status)
    setFrozen(call, id, status === 0)
}

/** What a member sells goes over to the dealer; what he buys only he can finish. */
export function removeMember(call: Call<User>, id: number): void {
  const member = ownMember(call, id)
  // Checked before anything is written, so a refusal leaves the member's work and account as they
  // were. Open orders in another role don't block, because endWork deals with what the member
  // sells.
  if (openOrdersOf(call, [id]).some(({ role }) => role === 'buyer'))
    throw refusal(
      '该员工自己购买的订单尚未完成，完成后才能删除账号',
      'This person still has open orders as a buyer. You can delete the account once they are finished',
      'У этого сотрудника есть незавершённые покупки. Удалить аккаунт можно после их завершения',
    )
  // Must come before the deletion, while the account that hands its work over still exists.
  endWork(call, member)
  deleteUser(call, id)
}

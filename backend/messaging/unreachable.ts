import { hasBlocked } from '../accounts/blocks'
import { nameOf } from '../accounts/people'
import { staffOf } from '../accounts/staff'
import { findUser, USER_ACTIVE, USER_DELETED } from '../accounts/users'
import type { Backend } from '../core/backend'
import { refusal } from '../core/failures'
import type { Call } from '../core/route'
import { texts, type Texts } from '../core/texts'
import type { User } from '../core/who'

const isSwitchedOff = (backend: Backend, dealerId: number, userId: number): boolean =>
  staffOf(backend, dealerId).some(({ id, status }) => id === userId && status !== USER_ACTIVE)

/** Whether the account belonged to staff of a shop that is still there. */
const hasLeftShop = ({ db }: Backend, userId: number): boolean =>
  !!db.one(
    `select 1 from users gone join users owner on owner.dealerId = gone.dealerId
     where gone.id = :userId and gone.type = 'sub_account'
       and owner.type = 'dealer' and owner.status <> :deleted`,
    { userId, deleted: USER_DELETED },
  )

/** What buyers read of a member of a shop who answers them no more, and whom to ask in place of him. */
export function noLongerAnswers(backend: Backend, userId: number): Texts {
  const name = nameOf(backend, userId)
  return texts(
    `${name.zh} 已不再回复消息，请从车辆或订单页面联系店铺`,
    `${name.en} no longer answers messages. Please contact the shop from the car or your order`,
    `${name.ru} больше не отвечает. Напишите магазину со страницы автомобиля или заказа`,
  )
}

/** Why a message would reach nobody: the account is gone or switched off, or its owner has blocked the sender. */
export function whyUnreachable(
  backend: Backend,
  userId: number,
  senderUserId: number,
): Texts | undefined {
  const user = findUser(backend, userId)
  if (!user && hasLeftShop(backend, userId))
    return texts(
      '对方已离开该店铺，请从车辆或订单页面联系店铺',
      'This person has left the shop. Please contact the shop from the car or your order',
      'Этот сотрудник больше не работает в магазине. Напишите магазину со страницы автомобиля или заказа',
    )
  if (!user)
    return texts('对方账号已注销', 'This account no longer exists', 'Этого аккаунта больше нет')
  if (isSwitchedOff(backend, user.dealerId, userId)) return noLongerAnswers(backend, userId)
  if (hasBlocked(backend, userId, senderUserId))
    return texts(
      '对方拒收您的消息',
      'This user does not accept your messages',
      'Этот пользователь не принимает ваши сообщения',
    )
  return undefined
}

export function refuseUnreachable(call: Call<User>, userId: number): void {
  const reason = whyUnreachable(call, userId, call.user.id)
  if (reason) throw refusal(reason.zh, reason.en, reason.ru)
}

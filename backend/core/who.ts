import type { PermissionCode } from '../../src/api/auth'
import type { AuditStatus } from '../../src/api/vehicles'
import { Failure, notAllowed, notSignedIn } from './failures'
import { fill, texts, type Lang, type Texts } from './texts'

export type UserType = 'foreign_buyer' | 'dealer' | 'sub_account'

export interface User {
  id: number
  type: UserType
  nickname: string
  avatar: string
  email: string
  phone: string
  /** The language in which the user last did something. */
  lang: Lang
  /** 0 for a buyer, and for a dealer before the first certification. */
  dealerId: number
  dealerAudit: AuditStatus | null
  permissions: PermissionCode[]
  /** The sign-in by which a call came; none for simulated people. */
  signIn?: string
}

/** Who may call a route: gives the user as the route's handler can count on, or refuses. */
export type Right<Who> = (user: User | undefined) => Who

/** Guests as well. */
export const anyone: Right<User | undefined> = (user) => user

export const signedIn: Right<User> = (user) => {
  if (!user) throw notSignedIn()
  return user
}

/** Accounts of the dealer side, certified or not. */
export const dealerAccount: Right<User> = (user) => {
  if (signedIn(user).type === 'foreign_buyer') throw notAllowed()
  return user!
}

/** Everybody who works for a certified dealer. */
export const merchant: Right<User> = (user) => {
  if (dealerAccount(user).dealerAudit !== 1) throw notAllowed()
  return user!
}

/** The certified dealer's own account, not its staff. */
export const mainAccount: Right<User> = (user) => {
  if (merchant(user).type !== 'dealer') throw notAllowed()
  return user!
}

/** As the owner of a shop reads them where they are granted. */
const PERMISSIONS: Record<PermissionCode, Texts> = {
  publish: texts('发布车源', 'Publish vehicles', 'Размещение авто'),
  edit: texts('编辑车源', 'Edit vehicles', 'Редактирование авто'),
  shop: texts('店铺设置', 'Shop settings', 'Настройки магазина'),
  order_manage: texts('订单管理', 'Order management', 'Управление заказами'),
  contract_sign: texts('签约', 'Contract signing', 'Подписание договоров'),
  service_product: texts('服务商品', 'Service products', 'Услуги'),
}
export const ALL_PERMISSIONS = Object.keys(PERMISSIONS) as PermissionCode[]

const notGranted = (permission: PermissionCode) =>
  new Failure(
    403,
    fill(
      texts(
        '没有「{0}」权限，请联系店东开通',
        'You need the permission “{0}”. Ask the shop owner for it',
        'Нужно право «{0}». Обратитесь к владельцу магазина',
      ),
      PERMISSIONS[permission],
    ),
  )

/** Whoever of a certified dealer holds the permission, or one of several. */
export const may =
  (...permissions: PermissionCode[]): Right<User> =>
  (user) => {
    if (!merchant(user).permissions.some((held) => permissions.includes(held)))
      throw notGranted(permissions[0]!)
    return user!
  }

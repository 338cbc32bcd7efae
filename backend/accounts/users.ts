/*
 * Keeps accounts in one table and turns its rows into the users that the backend works with. A
 * lookup selects `userColumns` and hands the row to `asUser`, which unpacks the permissions. A
 * shop's main account and its staff share the table and are tied by `dealerId`, so one query finds
 * them together. The status decides who turns up: a frozen account is still found by `findUser`,
 * but is no member for `dealerMembers`.
 */
import type { PermissionCode } from '../../src/api/auth'
import type { MemberPosition } from '../../src/api/sub-accounts'
import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import type { Lang } from '../core/texts'
import { ALL_PERMISSIONS, type User, type UserType } from '../core/who'

export const USER_ACTIVE = 1
export const USER_FROZEN = 0
/**
 * The row stays in the table, so a query has to leave it out by this status.
 */
export const USER_DELETED = -1

/**
 * E-mail and phone are unique only where filled in, so many accounts may lack either. The indexes
 * don't look at the status: a deleted row holds its e-mail for as long as the column is filled.
 */
export const usersSchema = `
  create table users (
    id integer primary key,
    type text,
    email text collate nocase default '',
    phone text default '',
    password text default '',
    nickname text default '',
    avatar text default '',
    position text default '',
    status integer default ${USER_ACTIVE},
    lang text default 'zh',
    dealerId integer default 0,
    permissions text default '[]',
    -- Came with the sample data: while nobody is signed in there, the simulated world acts for the account.
    isSample integer default 0,
    createdAt text,
    deletedAt text default ''
  );
  create unique index users_email on users (email) where email <> '';
  create unique index users_phone on users (phone) where phone <> '';
  create index users_dealer on users (dealerId);
  create index users_frozen on users (dealerId) where status = ${USER_FROZEN};
`

/** A row of `userColumns`. */
export interface UserRow extends Omit<User, 'permissions'> {
  /**
   * JSON text here, an array once `asUser` has parsed it.
   */
  permissions: string
}

/**
 * The names carry their table, so that the list also fits a join. `dealerAudit` is null when no
 * dealer has the user's `dealerId`.
 */
export const userColumns = `
  users.id, users.type, users.nickname, users.avatar, users.email, users.phone, users.lang, users.dealerId,
  users.permissions, (select auditStatus from dealers where dealers.id = users.dealerId) as dealerAudit`

/**
 * A dealer's own account gets `ALL_PERMISSIONS` whatever its column holds; for the others the
 * column must be valid JSON, or parsing throws.
 */
export const asUser = (row: UserRow): User => ({
  id: row.id,
  type: row.type,
  nickname: row.nickname,
  avatar: row.avatar,
  email: row.email,
  phone: row.phone,
  lang: row.lang,
  dealerId: row.dealerId,
  dealerAudit: row.dealerAudit,
  permissions: row.type === 'dealer' ? ALL_PERMISSIONS : JSON.parse(row.permissions),
})

/** A user whose account exists. */
export function findUser({ db }: Backend, id: number): User | undefined {
  const row = db.one<UserRow>(
    `select ${userColumns} from users where id = :id and status <> :gone`,
    {
      id,
      gone: USER_DELETED,
    },
  )
  return row && asUser(row)
}

/** A user's name and picture, as other people see them. */
export interface Person {
  id: number
  nickname: string
  avatar: string
  type: UserType
  position: MemberPosition | ''
}

/** The accounts that work for a dealer, the main one first. */
export const dealerMembers = ({ db }: Backend, dealerId: number): Person[] =>
  db.all(
    `select id, nickname, avatar, type, position from users
     where dealerId = :dealerId and status = :active order by type = 'sub_account', id`,
    { dealerId, active: USER_ACTIVE },
  )

/** Who answers for what a member has brought: the member, or the owner once that one has left; nobody at a closed shop. */
export function memberOrOwner(
  backend: Backend,
  dealerId: number,
  userId: number | undefined,
): Person | undefined {
  const members = dealerMembers(backend, dealerId)
  // With 5 as the owner and 8 as staff, user 8 gives 8, while user 9, who has left, gives 5. An
  // empty list gives undefined.
  return members.find(({ id }) => id === userId) ?? members[0]
}

export interface NewUser {
  type: UserType
  email?: string
  phone?: string
  password?: string
  nickname?: string
  avatar?: string
  position?: string
  dealerId?: number
  permissions?: PermissionCode[]
  lang?: Lang
  isSample?: boolean
}

export const createUser = (backend: Backend, user: NewUser): number =>
  backend.db.insert('users', { ...user, createdAt: timeFromNow(backend) })

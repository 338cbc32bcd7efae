/*
 * Stores who has blocked whom and lists it for the blocker. A block works in one direction: the
 * row belongs to the user who made it, and each change here touches only the caller's own rows and
 * then tells the caller's own windows. The list takes its page from the table and adds names,
 * pictures and chats from elsewhere.
 */
import type { BlacklistEntry } from '../../src/api/blacklist'
import type { ListResult, PageQuery } from '../../src/api/paging'
import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { notFound } from '../core/failures'
import { selectPage } from '../core/paging'
import { tellOwnWindows } from '../core/realtime'
import type { Call } from '../core/route'
import type { User } from '../core/who'
import { pictureAddress } from '../files/keys'
import { partiesOf } from './people'
import { findUser } from './users'

export const blocksSchema = `
  create table blocks (userId integer, targetUserId integer, createdAt text, primary key (userId, targetUserId));
`

/** Whether `userId` has blocked the other one, who then cannot write to them. */
export const hasBlocked = ({ db }: Backend, userId: number, targetUserId: number): boolean =>
  db.one('select 1 from blocks where userId = :userId and targetUserId = :targetUserId', {
    userId,
    targetUserId,
  }) !== undefined

/** Under the names that their chats have. */
export function blockedUsers(call: Call<User>, query: PageQuery): ListResult<BlacklistEntry> {
  // The second sort key settles ties between equal times, so that an entry cannot move from one
  // page to another.
  const { total, list } = selectPage<Pick<BlacklistEntry, 'userId' | 'createdAt'>>(
    call,
    `select targetUserId as userId, createdAt from blocks
     where userId = :userId order by createdAt desc, targetUserId`,
    { userId: call.user.id },
    query,
  )
  const parties = partiesOf(
    call,
    call.lang,
    list.map(({ userId }) => userId),
  )
  const address = pictureAddress(call)
  // Asks each domain in turn and takes the first chat found, or 0 if there is none. A domain may
  // have no chats at all, hence the optional call.
  const conversationWith = (userId: number) =>
    call.domains
      .map((domain) => domain.conversationOf?.(call, call.user.id, userId))
      .find(Boolean) ?? 0
  return {
    total,
    list: list.map((entry) => {
      // Somebody without an entry among the parties is still listed, with an empty name and
      // picture, so that the list matches its total.
      const { name: nickname = '', avatar = '' } = parties.get(entry.userId) ?? {}
      return {
        ...entry,
        nickname,
        avatar: address(avatar),
        conversationId: conversationWith(entry.userId),
      }
    }),
  }
}

export function blockUser(call: Call<User>, targetUserId: number): void {
  if (!findUser(call, targetUserId) || targetUserId === call.user.id) throw notFound()
  // Blocking somebody twice keeps the first row and its time.
  call.db.run('insert or ignore into blocks values (:userId, :targetUserId, :now)', {
    userId: call.user.id,
    targetUserId,
    now: timeFromNow(call),
  })
  tellOwnWindows(call, call.user.id)
}

export function unblockUser(call: Call<User>, targetUserId: number): void {
  call.db.run('delete from blocks where userId = :userId and targetUserId = :targetUserId', {
    userId: call.user.id,
    targetUserId,
  })
  tellOwnWindows(call, call.user.id)
}

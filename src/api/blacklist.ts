/*
 * Declares the calls that list, add and remove blocked users, both writes naming the user by id.
 */
import { endpoint } from './endpoints'
import { ListResult, type PageQuery } from './paging'

export const BlacklistEntry = {
  userId: 0,
  nickname: '',
  avatar: '',
  conversationId: 0,
  createdAt: '',
}
export type BlacklistEntry = typeof BlacklistEntry

export interface BlockUserRequest {
  targetUserId: number
}

export interface BlacklistEndpoints {
  'GET /common/im/blacklist': { query: PageQuery; reply: ListResult<BlacklistEntry> }
  'POST /common/im/blacklist': { body: BlockUserRequest }
  'DELETE /common/im/blacklist/:userId': { reply: void }
}

export const fetchBlacklist = endpoint('GET /common/im/blacklist', ListResult(BlacklistEntry))
/**
 * The path begins with `/common/im`, so by `CACHE_DROP_RULES` a successful block makes the kept
 * conversation lists and unread count untrue.
 */
export const blockUser = endpoint('POST /common/im/blacklist')
export const removeFromBlacklist = endpoint('DELETE /common/im/blacklist/:userId')

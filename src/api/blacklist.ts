import { endpoint } from './endpoints'
import type { ListResult, PageQuery } from './paging'

export interface BlacklistEntry {
  userId: number
  nickname: string
  avatar: string
  conversationId: number
  createdAt: string
}

export interface BlockUserRequest {
  targetUserId: number
}

export interface BlacklistEndpoints {
  'GET /common/im/blacklist': { query: PageQuery; reply: ListResult<BlacklistEntry> }
  'POST /common/im/blacklist': { body: BlockUserRequest }
  'DELETE /common/im/blacklist/:userId': { reply: void }
}

export const fetchBlacklist = endpoint('GET /common/im/blacklist')
export const blockUser = endpoint('POST /common/im/blacklist')
export const removeFromBlacklist = endpoint('DELETE /common/im/blacklist/:userId')

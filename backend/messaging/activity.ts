import type { Backend } from '../core/backend'
import { DAY, timeFromNow } from '../core/clock'

/** In how many conversations of a member somebody has written over the last days. */
export const activeConversations = (backend: Backend, userId: number, days: number): number =>
  backend.db.one<{ count: number }>(
    `select count(*) as count from conversations
     where dealerUserId = :userId and exists (select 1 from messages
       where conversationId = conversations.id and isShown and createdAt > :since)`,
    { userId, since: timeFromNow(backend, -days * DAY) },
  )!.count

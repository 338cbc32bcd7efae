import { fetchAllConversations, type Conversation } from '@/api/conversations'
import { sessionUserId } from '@/stores/session'
import { MOST_ROWS } from '../loading/list-pages'
import { bumpUnreadChanged } from '../messages/use-unread-total'
import type { ChatMessage } from './chat-message'

/** The other one in a conversation. */
export interface PeerInfo {
  peerUserId: number
  /** The signed-in user has blocked them. */
  blocked: boolean
}

/** What was looked up, by whom: for anybody else it is looked up anew. */
const conversationCache = new Map<
  number,
  { viewerUserId: number; found: Promise<Conversation | undefined> }
>()

async function lookUp(conversationId: number): Promise<Conversation | undefined> {
  for (let page = 1; ; page++) {
    const { list } = await fetchAllConversations({ page, pageSize: MOST_ROWS })
    const found = list.find(({ id }) => id === conversationId)
    if (found || list.length < MOST_ROWS) return found
  }
}

/** After blocking somebody, and the like: it is looked up anew next time, and the lists of messages load anew. */
export function forgetConversation(conversationId: number): void {
  conversationCache.delete(conversationId)
  bumpUnreadChanged()
}

/** A conversation of the signed-in user, however old; undefined when it is none of theirs. */
export async function readConversation(conversationId: number): Promise<Conversation | undefined> {
  const viewerUserId = sessionUserId.value
  if (conversationId <= 0 || viewerUserId <= 0) return undefined
  const known = conversationCache.get(conversationId)
  if (known?.viewerUserId === viewerUserId) return known.found

  const entry = { viewerUserId, found: lookUp(conversationId) }
  conversationCache.set(conversationId, entry)
  let found: Conversation | undefined
  try {
    return (found = await entry.found)
  } finally {
    // What was not found may be there later.
    if (!found && conversationCache.get(conversationId) === entry)
      conversationCache.delete(conversationId)
  }
}

/** The same for what goes on without it: it never rejects. */
export const findConversation = (conversationId: number): Promise<Conversation | undefined> =>
  readConversation(conversationId).catch(() => undefined)

/** Who the signed-in user talks with; undefined when it is somebody else's conversation. */
export async function readPeerInfo(
  conversationId: number,
  viewerUserId: number,
): Promise<PeerInfo | undefined> {
  const conversation = viewerUserId > 0 ? await readConversation(conversationId) : undefined
  if (!conversation) return undefined
  const { buyerUserId, dealerUserId, isBlocked } = conversation
  return {
    peerUserId: buyerUserId === viewerUserId ? dealerUserId : buyerUserId,
    blocked: isBlocked,
  }
}

/** The same for what goes on without it: it never rejects. */
export const loadPeerInfo = (
  ...of: Parameters<typeof readPeerInfo>
): Promise<PeerInfo | undefined> => readPeerInfo(...of).catch(() => undefined)

/** The other one's account at the messaging service; "" when it cannot be told. */
export async function peerImAccount(conversationId: number, viewerUserId: number): Promise<string> {
  const { peerUserId = 0 } = (await loadPeerInfo(conversationId, viewerUserId)) ?? {}
  return peerUserId > 0 ? String(peerUserId) : ''
}

/** The picture of the other one, as their newest message has it, else the conversation; "" for none. */
export async function resolvePeerAvatar(
  rows: readonly ChatMessage[],
  conversationId: number,
): Promise<string> {
  const newest = rows.findLast(({ out, avatar }) => !out && avatar)
  return newest?.avatar ?? (await findConversation(conversationId))?.otherUserAvatar ?? ''
}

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

interface LookUp {
  viewerUserId: number
  found: Promise<Conversation | undefined>
  isAnswered: boolean
}

/** What was looked up, by whom: for anybody else it is looked up anew. */
const conversationCache = new Map<number, LookUp>()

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

/**
 * A conversation of the signed-in user, however old; undefined when it is none of theirs.
 *
 * @param anew what was found before will not do: the user may have changed it on another device
 */
export async function readConversation(
  conversationId: number,
  anew = false,
): Promise<Conversation | undefined> {
  const viewerUserId = sessionUserId.value
  if (conversationId <= 0 || viewerUserId <= 0) return undefined
  const known = conversationCache.get(conversationId)
  const isOwn = known?.viewerUserId === viewerUserId
  if (isOwn && !(anew && known.isAnswered)) return known.found

  const entry: LookUp = { viewerUserId, found: lookUp(conversationId), isAnswered: false }
  // Until there is an answer, what is known serves all others.
  const kept = isOwn ? known : entry
  conversationCache.set(conversationId, kept)
  let found: Conversation | undefined
  try {
    return (found = await entry.found)
  } finally {
    entry.isAnswered = true
    if (conversationCache.get(conversationId) === kept) {
      if (found) conversationCache.set(conversationId, entry)
      // What was not found may be there later.
      else if (kept === entry) conversationCache.delete(conversationId)
    }
  }
}

/** The same for what goes on without it: it never rejects. */
export const findConversation = (conversationId: number): Promise<Conversation | undefined> =>
  readConversation(conversationId).catch(() => undefined)

/** Who the signed-in user talks with; undefined when it is somebody else's conversation. */
export async function readPeerInfo(
  conversationId: number,
  viewerUserId: number,
  anew = false,
): Promise<PeerInfo | undefined> {
  const conversation = viewerUserId > 0 ? await readConversation(conversationId, anew) : undefined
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

import { fetchAuthMe } from '@/api/auth'
import { tryResolveImageUrl } from '@/api/object-storage'
import { isGuest } from '@/stores/session'
import { LIVE_CHAT_URL } from '@/utils/settings'

interface LiveChatVisitor {
  visitorName: string
  visitorAvatar: string
}

/** How the signed-in user is shown to the operator: a merchant under the name of the firm. */
async function liveChatVisitor(): Promise<LiveChatVisitor | undefined> {
  if (isGuest.value) return
  const { nickname, email, avatar, dealer } = await fetchAuthMe()
  const visitorName = dealer?.enterpriseName || nickname || email
  const visitorAvatar = await tryResolveImageUrl(avatar || dealer?.avatar || dealer?.logo || '')
  if (visitorName || visitorAvatar) return { visitorName, visitorAvatar }
}

/** The form that the chat page reads: JSON in UTF-8 as Base64 without padding. */
function encodeVisitor({ visitorName, visitorAvatar }: LiveChatVisitor): string {
  const bytes = new TextEncoder().encode(JSON.stringify({ visitorName, visitorAvatar }))
  return btoa(String.fromCharCode(...bytes)).replaceAll('=', '')
}

/**
 * The address of the live chat, with the visitor when one is known, and with what the first message is about; never
 * rejects.
 */
export async function buildLiveChatUrl(about: string): Promise<string> {
  const visitor = await liveChatVisitor().catch(() => undefined)
  return [
    LIVE_CHAT_URL,
    visitor && `&extra=${encodeVisitor(visitor)}`,
    about && `&about=${encodeURIComponent(about)}`,
  ].join('')
}

import { readText, removeText, writeText } from '@/platform/storage'
import { clearUserApiCache } from './response-cache'
import {
  STORAGE_KEY_ACCESS_EXPIRES_AT,
  STORAGE_KEY_ACCESS_TOKEN,
  STORAGE_KEY_REFRESH_EXPIRES_AT,
  STORAGE_KEY_REFRESH_TOKEN,
  STORAGE_KEY_SESSION_ID,
} from './token-keys'

// Storage is the only copy, read at the moment of use: every module, and every other tab, sees a change at once.

/** The stored access token, "" for a guest. */
export const getAccessToken = () => readText(STORAGE_KEY_ACCESS_TOKEN)

export const readStoredRefreshToken = () => readText(STORAGE_KEY_REFRESH_TOKEN)

/** Expiry of the access token in epoch seconds, 0 when unknown. */
export const readStoredAccessExpiresAt = () => Number(readText(STORAGE_KEY_ACCESS_EXPIRES_AT)) || 0

/** Names the session from its sign-in to its end, through all its tokens; "" for a guest. */
export const getSessionId = () => readText(STORAGE_KEY_SESSION_ID)

/** An access token without a refresh token: it has to be exchanged for a pair. */
export const needsRefreshBootstrap = () => Boolean(getAccessToken()) && !readStoredRefreshToken()

/** Puts new tokens in the place of the old ones, within the same session. */
export function renewTokens(
  token: string,
  refreshToken: string,
  accessExpiresAt: number,
  refreshExpiresAt: number,
): void {
  clearUserApiCache()
  writeText(STORAGE_KEY_ACCESS_TOKEN, token)
  writeText(STORAGE_KEY_REFRESH_TOKEN, refreshToken)
  writeText(STORAGE_KEY_ACCESS_EXPIRES_AT, String(accessExpiresAt))
  writeText(STORAGE_KEY_REFRESH_EXPIRES_AT, String(refreshExpiresAt))
}

/** Stores the tokens of a sign-in: a new session begins. */
export function saveTokens(...tokens: Parameters<typeof renewTokens>): void {
  // Without an id in between, another tab can never take the new tokens for those of the old session.
  removeText(STORAGE_KEY_SESSION_ID)
  renewTokens(...tokens)
  writeText(STORAGE_KEY_SESSION_ID, `${Date.now()}-${Math.random().toString(36).slice(2)}`)
}

/** Removes the tokens, and first the replies that were fetched with them. */
export function clearSessionTokens(): void {
  clearUserApiCache()
  removeText(STORAGE_KEY_ACCESS_TOKEN)
  removeText(STORAGE_KEY_REFRESH_TOKEN)
  removeText(STORAGE_KEY_ACCESS_EXPIRES_AT)
  removeText(STORAGE_KEY_REFRESH_EXPIRES_AT)
  // Last, since changes reach other tabs one by one: by this one they learn of the end, and then look for a token.
  removeText(STORAGE_KEY_SESSION_ID)
}

let leftSession = ''

/** Removes the tokens of a session that the user has ended here. */
export function leaveSession(): void {
  leftSession = getSessionId()
  clearSessionTokens()
}

/** Whether the user has ended the session himself: what still fails in it is no news. */
export const isLeft = (session: string) => session !== '' && session === leftSession

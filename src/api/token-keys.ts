/** Storage keys of the signed-in session. */
export const STORAGE_KEY_ACCESS_TOKEN = 'velmor_token'
export const STORAGE_KEY_REFRESH_TOKEN = 'velmor_refresh_token'
/**
 * Epoch seconds, stored as text; `readStoredAccessExpiresAt` turns a missing or unreadable one
 * into 0.
 */
export const STORAGE_KEY_ACCESS_EXPIRES_AT = 'velmor_access_expires_at'
export const STORAGE_KEY_REFRESH_EXPIRES_AT = 'velmor_refresh_expires_at'
export const STORAGE_KEY_SESSION_ID = 'velmor_session_id'

import { isGuest } from '@/stores/session'

/** Nobody is signed in. */
export const ERR_IM_NOT_LOGIN = 'ERR_IM_NOT_LOGIN'
/** There is no instant-messaging module that could log in. */
export const ERR_IM_PLUGIN = 'ERR_IM_PLUGIN'

/** Settles when the user can send and receive instant messages, which the app cannot do yet; rejects with the reason. */
export async function ensureImLogin(): Promise<void> {
  throw new Error(isGuest.value ? ERR_IM_NOT_LOGIN : ERR_IM_PLUGIN)
}

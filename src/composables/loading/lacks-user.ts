import { isGuest, sessionHasToken } from '@/stores/session'

/** Whether nobody is signed in who may have what needs a session, or a user who is no guest. */
export const lacksUser = (needs?: 'session' | 'user'): boolean =>
  (needs === 'session' && !sessionHasToken.value) || (needs === 'user' && isGuest.value)

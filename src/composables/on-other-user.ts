import { watch } from 'vue'
import { sessionUserId } from '@/stores/session'

/**
 * Runs when somebody else signs in, to forget what the last user has typed. Who signs in again after the end of a session
 * finds it still there.
 */
export function onOtherUser(forget: () => void): void {
  let lastUserId = sessionUserId.value
  watch(
    sessionUserId,
    (userId) => {
      if (userId && lastUserId && userId !== lastUserId) forget()
      lastUserId = userId || lastUserId
    },
    // Before anything of it can be drawn.
    { flush: 'sync' },
  )
}

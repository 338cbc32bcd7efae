import { watch } from 'vue'
import { sessionUserId } from '@/stores/session'

/**
 * Runs when somebody else signs in than was there before: what was typed is not his. Whoever only has to sign in again
 * finds it as he left it.
 *
 * `onNextUser(() => (note.value = ''))`
 */
export function onNextUser(forget: () => void): void {
  let user = sessionUserId.value
  watch(sessionUserId, (next) => {
    if (!next) return
    if (user && next !== user) forget()
    user = next
  })
}

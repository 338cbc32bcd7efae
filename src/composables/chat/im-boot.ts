import { watch } from 'vue'
import { quietly } from '@/api/error-toast'
import { isGuest, sessionLoaded } from '@/stores/session'
import { ensureImLogin } from './im-login'

let imBootStarted = false

async function runImLogin(): Promise<void> {
  console.warn('[im-boot] ensureImLogin start')
  try {
    await quietly(ensureImLogin)
    console.warn('[im-boot] login ok')
  } catch (error) {
    console.warn(`[im-boot] login skipped: ${(error as Error).message}`)
  }
}

/** Keeps the user logged in at the instant-messaging service, as long as one is signed in; starts once a run. */
export function bootImOnce(): void {
  if (imBootStarted) return
  imBootStarted = true
  console.warn('[im-boot] channel boot')
  void runImLogin()
  watch(sessionLoaded, runImLogin)
  watch(isGuest, (guest) => {
    if (!guest) void runImLogin()
  })
  if (sessionLoaded.value) void runImLogin()
}

export type Permission = 'camera' | 'microphone' | 'notifications'
/** "prompt": the user has not decided yet. "unknown": the device has no such thing, or the browser does not tell. */
export type PermissionAnswer = 'granted' | 'denied' | 'prompt' | 'unknown'

/** What the user has allowed so far. */
export async function permissionState(permission: Permission): Promise<PermissionAnswer> {
  try {
    return (await navigator.permissions.query({ name: permission as PermissionName })).state
  } catch {
    return 'unknown'
  }
}

const TAP_WORK_MS = 500

/**
 * Asks after the user's next tap whether notifications may be shown: browsers want one for it. A tap is good for one
 * thing, so that one which opens a file picker is left to it, and the question waits for another.
 */
export function requestNotifications(): void {
  if (!('Notification' in window) || Notification.permission !== 'default') return
  let asking: ReturnType<typeof setTimeout> | undefined

  function ask() {
    if (navigator.userActivation?.isActive === false) return
    window.removeEventListener('click', onTap, true)
    void Notification.requestPermission()
  }
  function onTap() {
    clearTimeout(asking)
    asking = setTimeout(ask, TAP_WORK_MS)
  }
  window.addEventListener('click', onTap, true)
}

import { hostWindow } from '../host'

export interface NotificationContent {
  title: string
  text: string
  /** A later notification with the same key takes the place of the earlier. */
  key: string
}

/**
 * Shows a notification of the system; a tap on it brings the app to the front. Returns a function that takes it away,
 * undefined where the user or the browser does not allow notifications.
 */
export function showNotification(
  { title, text, key }: NotificationContent,
  onTap: () => void,
): (() => void) | undefined {
  if (!('Notification' in window) || Notification.permission !== 'granted') return
  try {
    const notification = new Notification(title, { body: text, tag: key })
    notification.onclick = () => {
      notification.close()
      hostWindow.focus()
      onTap()
    }
    return () => notification.close()
  } catch {
    // Phones have the class and refuse to make one.
    return undefined
  }
}

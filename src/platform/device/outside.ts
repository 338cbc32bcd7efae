/**
 * Opens a web address outside the app, in a window of its own. Call it within the user's tap, else the browser
 * refuses. False when nothing opened; other kinds of address never open.
 */
export function openOutside(url: string): boolean {
  if (!/^https?:\/\//i.test(url)) return false
  try {
    const opened = window.open(url, '_blank')
    // What opens must not be able to send the app's own window elsewhere.
    if (opened) opened.opener = null
    return !!opened
  } catch {
    return false
  }
}

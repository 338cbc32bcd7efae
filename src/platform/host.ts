declare global {
  interface Window {
    /** Set by a window that shows the app in a frame and lends it its address and history. */
    velmorHost?: true
  }
}

function findHost(): Window {
  try {
    return window.parent.velmorHost ? window.parent : window
  } catch {
    // A page of another origin that embeds the app lends nothing.
    return globalThis.window
  }
}

/** The window that owns address, history and visibility: the outer one where the app is framed. */
export const hostWindow = findHost()

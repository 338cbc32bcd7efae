declare global {
  interface Window {
    records?: string[]
  }
}

/** Notes what happened, for a test to read. */
export function record(text: string) {
  ;(window.records ??= []).push(text)
}

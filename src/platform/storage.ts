/** What the browser would not keep: blocked or full storage still serves the run. */
const unsaved = new Map<string, string>()

/** Browsers count UTF-16 units and allow 5 Mi of them. */
const LIMIT_KB = 5120

export interface StorageInfo {
  keys: string[]
  /** KB in use. */
  currentSize: number
  /** KB there are. */
  limitSize: number
}

/** The browser's storage; undefined where the user or the browser blocks it. */
function deviceStorage(): Storage | undefined {
  try {
    return localStorage
  } catch {
    return undefined
  }
}

/** The text under the key, "" when there is none. */
export function readText(key: string): string {
  return deviceStorage()?.getItem(key) ?? unsaved.get(key) ?? ''
}

/** Stores the text; false when it lasts only for this run, because storage is full or blocked. */
export function writeText(key: string, text: string): boolean {
  const storage = deviceStorage()
  unsaved.delete(key)
  try {
    if (storage) {
      storage.setItem(key, text)
      return true
    }
  } catch {
    // A value that was replaced must not come back with the next start.
    storage?.removeItem(key)
  }
  unsaved.set(key, text)
  return false
}

export function removeText(key: string): void {
  deviceStorage()?.removeItem(key)
  unsaved.delete(key)
}

/** Runs when another tab has changed or removed the text under the key. */
export function onTextChangedElsewhere(key: string, listener: () => void): void {
  window.addEventListener('storage', (event) => {
    if (event.key === key || event.key === null) listener()
  })
}

/** The stored keys, and how much of the storage they take. */
export function storageInfo(): StorageInfo {
  const keys = [...new Set([...Object.keys(deviceStorage() ?? {}), ...unsaved.keys()])]
  const units = keys.reduce((sum, key) => sum + key.length + readText(key).length, 0)
  return { keys, currentSize: units / 1024, limitSize: LIMIT_KB }
}

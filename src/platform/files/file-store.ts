import { readText, writeText } from '../storage'
import { fileTable, isWithin } from './table'

/** What happened to a text file; without a text the path is gone, with everything below it. */
interface FileChange {
  path: string
  text?: string
}

interface StoredText {
  text: string
  modified: number
}

const DATABASE = 'files'
const STORE = 'texts'
const LOAD_LIMIT_MS = 500
/** Some browsers never answer. */
const COUNT_LIMIT_MS = 10_000
/** Key of a text in the storage that says whether there is anything to load. */
const HAS_FILES = 'files'

let database: IDBDatabase | undefined
let connecting = false
/** The stored files are in the table; before that, nothing is written over them. */
let loaded = false
/** Changes that the database does not have yet, in order. A later one for the same path replaces the earlier. */
let unsaved: FileChange[] = []
let saveQueued = false

function settled<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
}

async function connect(): Promise<IDBDatabase> {
  const request = indexedDB.open(DATABASE, 1)
  request.onupgradeneeded = () => request.result.createObjectStore(STORE)
  const opened = await settled(request)
  opened.onclose = () => (database = undefined)
  opened.onversionchange = () => {
    opened.close()
    database = undefined
  }
  return opened
}

/** Adds what earlier runs and other tabs have stored, unless this run has changed it since. */
async function readStored(from: IDBDatabase) {
  const store = from.transaction(STORE).objectStore(STORE)
  const [paths, files] = await Promise.all([
    settled(store.getAllKeys()) as Promise<string[]>,
    settled(store.getAll()) as Promise<StoredText[]>,
  ])
  paths.forEach((path, index) => {
    const { text, modified } = files[index]!
    if (fileTable.has(path) || unsaved.some((change) => isWithin(path, change.path))) return
    fileTable.set(path, { content: text, modified })
  })
}

async function load() {
  try {
    const opened = await connect()
    await readStored(opened)
    database = opened
    loaded = true
    saveChanges()
  } catch {
    // Without a database the files last for this run.
  }
}

let loading: Promise<void> | undefined

const after = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

/** Waits for all files of earlier runs, also where they took longer than the start could: for who counts them. */
export const allFilesLoaded = () => Promise.race([loading, after(COUNT_LIMIT_MS)])

/** Fills the cache and user-data folders with what earlier runs left. Ends in time even when the browser does not answer. */
export async function loadFiles(): Promise<void> {
  loading = load()
  // A new database takes its time to say that it is empty, and a first visit need not wait for that.
  if (!readText(HAS_FILES)) return
  await Promise.race([loading, after(LOAD_LIMIT_MS)])
}

/** Phones cut the connection of an app that was long in the background. */
async function reconnect() {
  if (connecting) return
  connecting = true
  try {
    database = await connect()
    saveChanges()
  } catch {
    // The next change tries again.
  }
  connecting = false
}

function write(changes: readonly FileChange[], to: IDBDatabase) {
  if (!readText(HAS_FILES)) writeText(HAS_FILES, 'yes')
  const transaction = to.transaction(STORE, 'readwrite')
  const store = transaction.objectStore(STORE)
  for (const { path, text } of changes) {
    if (text !== undefined) {
      store.put({ text, modified: Date.now() } satisfies StoredText, path)
    } else {
      store.delete(path)
      // "0" follows "/", so that the range holds all that lies below the folder, other tabs' files included.
      store.delete(IDBKeyRange.bound(`${path}/`, `${path}0`, false, true))
    }
  }
  transaction.onabort = () => {
    // The disk is full: what was replaced must not come back with the next start.
    if (changes.every(({ text }) => text === undefined)) return
    unsaved = [...changes.map(({ path }) => ({ path })), ...unsaved]
    saveChanges()
  }
  // Once committed, the browser finishes the writing even when the tab is closed.
  transaction.commit()
}

function saveChanges() {
  if (!loaded || unsaved.length === 0) return
  if (!database) return void reconnect()
  try {
    write(unsaved, database)
    unsaved = []
  } catch {
    database = undefined
    void reconnect()
  }
}

/** Notes a change for the database. All changes of one task are written together, as soon as it ends. */
export function saveChange(change: FileChange): void {
  unsaved = [...unsaved.filter(({ path }) => !isWithin(path, change.path)), change]
  if (saveQueued) return
  saveQueued = true
  queueMicrotask(() => {
    saveQueued = false
    saveChanges()
  })
}

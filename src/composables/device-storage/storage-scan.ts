import {
  CACHE_FOLDER,
  DATA_FOLDER,
  filesAt,
  listFolder,
  removePath,
} from '@/platform/files/folders'
import { removeText, storageInfo } from '@/platform/storage'
import {
  CACHE_NAME_RULES,
  DATA_NAME_RULES,
  isCleanableData,
  isCleanableKey,
  isHiddenCacheEntry,
  KEY_NAME_RULES,
  storageDisplayName,
} from './storage-names'

/** An entry of a folder, with all that lies in it, or a key of the storage, whose size is not measured. */
export interface StorageEntry {
  /** The name as the device has it. */
  raw: string
  name: string
  bytes: number
  cleanable: boolean
}

/** The three places in which the app keeps things on the device. */
export type StoragePlace = 'cache' | 'data' | 'storage'

export const sumBytes = (sizes: readonly { bytes: number }[]): number =>
  sizes.reduce((sum, { bytes }) => sum + bytes, 0)

/** The bytes of a file, or of all files below a folder. */
export const folderTotalBytes = (path: string): number =>
  filesAt(path).reduce((sum, { size }) => sum + size, 0)

const entriesOf = (folder: string) =>
  listFolder(folder).map((raw) => ({ raw, bytes: folderTotalBytes(folder + raw) }))

/** What lies in the cache folder. All of it may go, as it comes back when it is needed. */
export const scanCacheEntries = (): StorageEntry[] =>
  entriesOf(CACHE_FOLDER)
    .filter(({ raw }) => !isHiddenCacheEntry(raw))
    .map((entry) => ({
      ...entry,
      name: storageDisplayName(CACHE_NAME_RULES, entry.raw, 'buyerMineStorage.kindOther'),
      cleanable: true,
    }))

export const scanDataEntries = (): StorageEntry[] =>
  entriesOf(DATA_FOLDER)
    .filter(({ raw }) => !raw.startsWith('.'))
    .map((entry) => ({
      ...entry,
      name: storageDisplayName(DATA_NAME_RULES, entry.raw),
      cleanable: isCleanableData(entry.raw),
    }))

export const scanStorageKeys = (): StorageEntry[] =>
  storageInfo().keys.map((raw) => ({
    raw,
    name: storageDisplayName(KEY_NAME_RULES, raw),
    bytes: 0,
    cleanable: isCleanableKey(raw),
  }))

const REMOVE: Readonly<Record<StoragePlace, (raw: string) => void>> = {
  cache: (raw) => removePath(CACHE_FOLDER + raw),
  data: (raw) => removePath(DATA_FOLDER + raw),
  storage: removeText,
}

/** Removes the entries that may go. */
export function removeEntries(place: StoragePlace, entries: readonly StorageEntry[]): void {
  for (const { raw, cleanable } of entries) if (cleanable) REMOVE[place](raw)
}

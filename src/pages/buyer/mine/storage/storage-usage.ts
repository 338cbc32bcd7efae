import {
  folderTotalBytes,
  scanCacheEntries,
  scanDataEntries,
  scanStorageKeys,
  sumBytes,
  type StorageEntry,
  type StoragePlace,
} from '@/composables/device-storage/storage-scan'
import { translate } from '@/locale/locale'
import { DATA_FOLDER } from '@/platform/files/folders'
import { storageInfo } from '@/platform/storage'
import { formatFileSize } from '@/utils/number-format'

/** What the app takes of the device. */
export interface StorageUsage {
  entries: Readonly<Record<StoragePlace, readonly StorageEntry[]>>
  bytes: Readonly<Record<StoragePlace, number>>
  /** How much the key-value storage can hold; 0 when that is not known. */
  storageLimitBytes: number
  totalBytes: number
}

const KB = 1024

export function scanStorageUsage(): StorageUsage {
  const entries = { cache: scanCacheEntries(), data: scanDataEntries(), storage: scanStorageKeys() }
  const { currentSize, limitSize } = storageInfo()
  const bytes = {
    cache: sumBytes(entries.cache),
    data: folderTotalBytes(DATA_FOLDER),
    storage: currentSize * KB,
  }
  return {
    entries,
    bytes,
    storageLimitBytes: limitSize * KB,
    totalBytes: bytes.cache + bytes.data + bytes.storage,
  }
}

/** The share of a part as a CSS width, to a tenth of a per cent. */
export const shareOf = (part: number, total: number): string =>
  `${total > 0 ? Math.round((1000 * part) / total) / 10 : 0}%`

/** "" for nothing. */
export const sizeText = (bytes: number): string => (bytes > 0 ? formatFileSize(bytes) : '')

/** Whether there is a reason to look into a place. The data show what stays of them, too. */
export const hasDetails = ({ entries }: StorageUsage, place: StoragePlace): boolean =>
  place === 'data' || entries[place].some(({ cleanable }) => cleanable)

/** What stays of the data, and how much of them may go. */
export function dataTagsOf({ entries: { data } }: StorageUsage): string[] {
  const kept = data.find(({ cleanable, bytes }) => !cleanable && bytes > 0)
  const removable = sizeText(sumBytes(data.filter(({ cleanable }) => cleanable)))
  return [
    kept ? translate('buyerMineStorage.dataGuardTag', [kept.name, formatFileSize(kept.bytes)]) : '',
    removable
      ? translate('buyerMineStorage.dataCleanTag', [removable])
      : translate('buyerMineStorage.nothingCleanable'),
  ].filter(Boolean)
}

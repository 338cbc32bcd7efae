import { saveChange } from './file-store'
import { dropFile, fileBlob, fileTable, isWithin, tablePath } from './table'

/** The app's cache folder: what can be fetched or made again. */
export const CACHE_FOLDER = '/cache/'
/** The app's user-data folder. */
export const DATA_FOLDER = '/data/'
/** Picked, taken and compressed files; they last for the run and take no place on the device. */
export const MEDIA_FOLDER = '/media/'

export interface FileStatus {
  path: string
  /** Bytes. */
  size: number
  /** Time of the last change, in ms. */
  modified: number
}

function pathsWithin(fileOrFolder: string): string[] {
  const path = tablePath(fileOrFolder)
  return [...fileTable.keys()].filter((other) => isWithin(other, path))
}

/** The names of the files and folders that lie directly in a folder; none when it does not exist. */
export function listFolder(folder: string): string[] {
  const start = tablePath(folder).replace(/\/?$/, '/').length
  const names = pathsWithin(folder).map((path) => path.slice(start).split('/')[0]!)
  return [...new Set(names)].filter(Boolean)
}

/** The file at a path, or all files below a folder. */
export function filesAt(fileOrFolder: string): FileStatus[] {
  return pathsWithin(fileOrFolder).map((path) => {
    const file = fileTable.get(path)!
    return { path, size: fileBlob(file).size, modified: file.modified }
  })
}

/** Removes a file, or a folder with everything below it; false when there is none. */
export function removePath(fileOrFolder: string): boolean {
  const path = tablePath(fileOrFolder).replace(/\/$/, '')
  if (!path) return false
  const removed = pathsWithin(path)
  removed.forEach(dropFile)
  // Another tab may have stored files there that this one has not seen.
  saveChange({ path })
  return removed.length > 0
}

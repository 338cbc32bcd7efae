import { saveChange } from './file-store'
import { CACHE_FOLDER, DATA_FOLDER, removePath } from './folders'
import { findFile, putFile, tablePath } from './table'

/** The text of a file, "" when there is no such text file. */
export function readTextFile(path: string): string {
  const content = findFile(path)?.content
  return typeof content === 'string' ? content : ''
}

/** Writes a file in the cache or user-data folder, with the folders on its way; false for a path elsewhere. */
export function writeTextFile(path: string, text: string): boolean {
  const target = tablePath(path)
  if (![CACHE_FOLDER, DATA_FOLDER].some((folder) => target.startsWith(folder))) return false
  putFile(target, text)
  saveChange({ path: target, text })
  return true
}

/** Moves a text file, over the one at the new path if there is one; false when there is nothing to move. */
export function moveTextFile(from: string, to: string): boolean {
  const content = findFile(from)?.content
  if (typeof content !== 'string' || !writeTextFile(to, content)) return false
  return tablePath(from) === tablePath(to) || removePath(from)
}

import { MEDIA_FOLDER } from './folders'
import { putFile } from './table'

const EXTENSIONS: Record<string, string> = { jpeg: 'jpg', quicktime: 'mov', 'svg+xml': 'svg' }

let lastNumber = 0

/** It has a letter: the "2026" of "Contract of 12.12.2026" is none. */
const EXTENSION = /\.\d*[a-z]\w*$/i

/** Some phones hand over files without an extension, by which callers and servers tell the kind. */
function withExtension(name: string, type: string) {
  const subtype = type.split('/')[1]
  if (EXTENSION.test(name) || !subtype) return name
  return `${name}.${EXTENSIONS[subtype] ?? subtype}`
}

/**
 * Gives a file a local path that ends in its name and lasts for the run. The content stays where the browser has it,
 * so that a large video takes no memory.
 */
export function addMediaFile(content: Blob, name: string): string {
  const path = `${MEDIA_FOLDER}${++lastNumber}/${withExtension(name, content.type)}`
  putFile(path, content)
  return path
}

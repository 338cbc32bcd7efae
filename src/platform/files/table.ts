/** One local file: a text that can be read at once, or a blob such as a picked photo or video. */
export interface LocalFile {
  content: string | Blob
  /** Time of the last change, in ms. */
  modified: number
  /** Address under which elements can show the content, made when first asked for. */
  address?: string
}

/** All local files by path. Folders exist through the files below them. */
export const fileTable = new Map<string, LocalFile>()

/** The path as the table knows it: callers may write "file://" in front. */
export function tablePath(path: string): string {
  return path.startsWith('file://') ? path.slice('file://'.length) : path
}

export function findFile(path: string): LocalFile | undefined {
  return fileTable.get(tablePath(path))
}

export function putFile(path: string, content: string | Blob): void {
  dropFile(path)
  fileTable.set(tablePath(path), { content, modified: Date.now() })
}

/** Removes the file and frees what showing it took; false when there is none. */
export function dropFile(path: string): boolean {
  const file = findFile(path)
  if (file?.address) URL.revokeObjectURL(file.address)
  return fileTable.delete(tablePath(path))
}

export function fileBlob({ content }: LocalFile): Blob {
  return typeof content === 'string' ? new Blob([content]) : content
}

/** Whether the path is the given one or lies below it as a folder. */
export function isWithin(path: string, fileOrFolder: string): boolean {
  return path === fileOrFolder || path.startsWith(fileOrFolder.replace(/\/?$/, '/'))
}

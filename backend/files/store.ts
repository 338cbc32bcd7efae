import { createReadStream, createWriteStream, mkdirSync } from 'node:fs'
import { rm } from 'node:fs/promises'
import { join } from 'node:path'
import type { Readable } from 'node:stream'
import { pipeline } from 'node:stream/promises'
import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import { refusal } from '../core/failures'
import type { UploadedFile } from '../core/route'
import { randomKey } from '../core/secrets'

export const filesSchema = `
  create table files (
    id integer primary key autoincrement, key text unique, ownerId integer, name text, type text, size integer, createdAt text
  );
`

/** What a browser may show in place; anything else is handed out as a download. */
const TYPES: Record<string, string> = {
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  png: 'image/png',
  webp: 'image/webp',
  gif: 'image/gif',
  heic: 'image/heic',
  mp4: 'video/mp4',
  mov: 'video/quicktime',
  webm: 'video/webm',
  mp3: 'audio/mpeg',
  m4a: 'audio/mp4',
  wav: 'audio/wav',
  pdf: 'application/pdf',
}

export const DOWNLOAD_TYPE = 'application/octet-stream'

export interface StoredFile {
  id: number
  key: string
  ownerId: number
  name: string
  type: string
  size: number
}

/** Files lie under the number of their row: nothing that came from outside is part of a path. */
const pathOf = ({ filesFolder }: Backend, id: number) => join(filesFolder, String(id))

/** The type by the name's ending, or by what the sender says of a file without one. */
function typeOf({
  name,
  type,
}: Pick<UploadedFile, 'name' | 'type'>): [ending: string, type: string] {
  const ending = /\.(\w{1,5})$/.exec(name)?.[1]?.toLowerCase() ?? ''
  const known = TYPES[ending]
  if (known) return [ending, known]
  const byType = Object.entries(TYPES).find(([, each]) => !ending && each === type)
  return byType ?? [ending || 'bin', DOWNLOAD_TYPE]
}

/** Keeps an uploaded file, or one that the backend has made, under a new key. */
export async function saveFile(
  backend: Backend,
  ownerId: number,
  { name, type, content }: UploadedFile,
): Promise<StoredFile> {
  const { db, filesFolder } = backend
  const [ending, servedType] = typeOf({ name, type })
  const row = { key: `${randomKey()}.${ending}`, ownerId, name, type: servedType, size: 0 }
  const id = db.insert('files', { ...row, createdAt: timeFromNow(backend) })
  mkdirSync(filesFolder, { recursive: true })
  const file = createWriteStream(pathOf(backend, id))
  try {
    await pipeline(content, file)
    // The multipart reader cuts a file that is too large, and says so here.
    if ((content as Readable & { truncated?: boolean }).truncated)
      throw refusal('文件过大', 'The file is too large', 'Файл слишком большой')
  } catch (error) {
    await removeFile(backend, { id })
    throw error
  }
  db.update('files', id, { size: file.bytesWritten })
  return { ...row, id, size: file.bytesWritten }
}

export const findFile = ({ db }: Backend, key: string): StoredFile | undefined =>
  db.one('select * from files where key = :key', { key })

export async function removeFile(backend: Backend, { id }: Pick<StoredFile, 'id'>): Promise<void> {
  backend.db.run('delete from files where id = :id', { id })
  await rm(pathOf(backend, id), { force: true })
}

export const openFile = (
  backend: Backend,
  { id }: StoredFile,
  range: { start: number; end: number },
) => createReadStream(pathOf(backend, id), range)

import {
  createReadStream,
  createWriteStream,
  existsSync,
  mkdirSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { join } from 'node:path'
import { pipeline } from 'node:stream/promises'
import type { Backend } from '../core/backend'
import { timeFromNow } from '../core/clock'
import type { UploadedFile } from '../core/uploads'
import { randomKey } from '../core/secrets'

export const filesSchema = `
  create table files (
    id integer primary key autoincrement, key text unique, ownerId integer, name text, type text, size integer, createdAt text,
    -- Others rely on it, as on a signed contract: its owner can no longer take it away.
    isHandedOver integer default 0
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
  isHandedOver?: number
}

/** Files lie under the number of their row: nothing that came from outside is part of a path. */
export const pathOf = ({ filesFolder }: Backend, id: number) => join(filesFolder, String(id))

/** Whether its bytes are there: who runs the backend may delete them to make room. */
export const hasBytes = (backend: Backend, { id }: StoredFile) => existsSync(pathOf(backend, id))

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

function addFile(
  backend: Backend,
  ownerId: number,
  { name, type }: Pick<UploadedFile, 'name' | 'type'>,
  known: { size?: number; key?: string } = {},
): StoredFile {
  const [ending, servedType] = typeOf({ name, type })
  const key = `${randomKey()}.${ending}`
  const row = { key, ownerId, name, type: servedType, size: 0, ...known }
  const id = backend.db.insert('files', { ...row, createdAt: timeFromNow(backend) })
  mkdirSync(backend.filesFolder, { recursive: true })
  return { ...row, id }
}

/** Keeps an uploaded file under a new key. */
export async function saveFile(
  backend: Backend,
  ownerId: number,
  { content, ...named }: UploadedFile,
): Promise<StoredFile> {
  const stored = addFile(backend, ownerId, named)
  const file = createWriteStream(pathOf(backend, stored.id))
  try {
    await pipeline(content, file)
  } catch (error) {
    removeFile(backend, stored)
    throw error
  }
  const size = file.bytesWritten
  backend.db.update('files', stored.id, { size })
  return { ...stored, size }
}

/** A file that the backend has made. */
export interface MadeFile {
  /** Where a record has named it already. */
  key?: string
  name: string
  type: string
  bytes: Buffer
}

/** Keeps it at once, so that it is part of the change that it was made for. */
export function keepFile(
  backend: Backend,
  ownerId: number,
  { bytes, key, ...named }: MadeFile,
): StoredFile {
  const stored = addFile(backend, ownerId, named, { size: bytes.length, ...(key && { key }) })
  writeFileSync(pathOf(backend, stored.id), bytes)
  return stored
}

export const findFile = ({ db }: Backend, key: string): StoredFile | undefined =>
  db.one('select * from files where key = :key', { key })

export function removeFile(backend: Backend, { id }: Pick<StoredFile, 'id'>): void {
  // Its bytes first: on a full disk not even the removal of a row can be stored beside them.
  rmSync(pathOf(backend, id), { force: true })
  backend.db.run('delete from files where id = :id', { id })
}

export const openFile = (
  backend: Backend,
  { id }: StoredFile,
  range: { start: number; end: number },
) => createReadStream(pathOf(backend, id), range)

import { closeSync, openSync, readFileSync, readSync } from 'node:fs'
import sharp from 'sharp'
import type { Backend } from '../core/backend'
import { createQueue } from '../core/queue'
import { findFile, pathOf, type StoredFile } from './store'

// What a file is by its bytes: its name says what its sender likes.

// Otherwise a hundred pictures stay in memory for another look, each as large as it is drawn.
sharp.cache(false)

const PICTURE_FORMATS = ['jpeg', 'png', 'webp']

async function opens(path: string): Promise<boolean> {
  try {
    const picture = sharp(path, { failOn: 'error' })
    const { format } = await picture.metadata()
    if (!PICTURE_FORMATS.includes(format)) return false
    await picture.resize(16).raw().toBuffer()
    return true
  } catch {
    return false
  }
}

const openInTurn = createQueue(1)

/**
 * Whether the platform's people can look at it: a photo or screenshot that is there to its last line. One is opened after
 * the other, since a small file can hold a picture that takes most of a gigabyte.
 */
export async function isPicture(backend: Backend, key: string): Promise<boolean> {
  const file = findFile(backend, key)
  if (!file) return false
  return openInTurn(() => opens(pathOf(backend, file.id)))
}

/** Some scanners put a few bytes before the mark. */
const PDF_HEAD_BYTES = 1024

/** Whether it is a PDF, and is served as one. */
export function isPdf(backend: Backend, key: string): boolean {
  const file = findFile(backend, key)
  if (file?.type !== 'application/pdf') return false
  const head = Buffer.alloc(PDF_HEAD_BYTES)
  const open = openSync(pathOf(backend, file.id), 'r')
  readSync(open, head)
  closeSync(open)
  return head.includes('%PDF-')
}

/** The keys of files with the same content that others rely on. */
export function handedOverAlready(backend: Backend, key: string): string[] {
  const file = findFile(backend, key)!
  const alike = backend.db.all<StoredFile>(
    'select * from files where size = :size and isHandedOver = 1',
    { size: file.size },
  )
  if (!alike.length) return []
  const read = ({ id }: StoredFile) => readFileSync(pathOf(backend, id))
  const content = read(file)
  return alike.filter((other) => read(other).equals(content)).map((other) => other.key)
}

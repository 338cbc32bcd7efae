import { closeSync, openSync, readSync } from 'node:fs'
import sharp from 'sharp'
import type { Backend } from '../core/backend'
import { createQueue } from '../core/queue'
import { findFile, hasBytes, pathOf, type StoredFile } from './store'

// What a file is by its bytes: its name says what its sender likes.

// Otherwise a hundred pictures stay in memory for another look, each as large as it is drawn.
sharp.cache(false)

const PICTURE_FORMATS = ['jpeg', 'png', 'webp']
/** Of a picture that cannot be opened line by line: it needs up to 8 bytes for each. */
const MOST_PIXELS_AT_ONCE = 50e6

async function opens(path: string): Promise<boolean> {
  try {
    const picture = sharp(path, { failOn: 'error' })
    const { format, isProgressive, width, height } = await picture.metadata()
    const isOpenedWhole = isProgressive || format === 'webp'
    if (!PICTURE_FORMATS.includes(format)) return false
    if (isOpenedWhole && width * height > MOST_PIXELS_AT_ONCE) return false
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

/** How a file begins. */
function headOf(backend: Backend, file: StoredFile, length: number): Buffer {
  if (!hasBytes(backend, file)) return Buffer.alloc(0)
  const head = Buffer.alloc(length)
  const open = openSync(pathOf(backend, file.id), 'r')
  const read = readSync(open, head)
  closeSync(open)
  return head.subarray(0, read)
}

/** Some scanners put a few bytes before the mark. */
const PDF_HEAD_BYTES = 1024

/** Whether it is a PDF, and is served as one. */
export function isPdf(backend: Backend, key: string): boolean {
  const file = findFile(backend, key)
  if (file?.type !== 'application/pdf') return false
  return headOf(backend, file, PDF_HEAD_BYTES).includes('%PDF-')
}

/** Two scans of one size that begin alike are the same: to read all of them would hold everybody up. */
const TELLING_BYTES = 256 * 1024

/** The keys of files with the same content that others rely on. */
export function handedOverAlready(backend: Backend, key: string): string[] {
  const file = findFile(backend, key)!
  const alike = backend.db.all<StoredFile>(
    'select * from files where size = :size and isHandedOver = 1',
    { size: file.size },
  )
  if (!alike.length) return []
  const head = headOf(backend, file, TELLING_BYTES)
  return alike
    .filter((other) => headOf(backend, other, TELLING_BYTES).equals(head))
    .map((other) => other.key)
}

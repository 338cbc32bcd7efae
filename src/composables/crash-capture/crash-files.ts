import { APP_LOG_MAX_STACK_CHARS } from '@/composables/app-log/log-events'
import { enqueueAppLog } from '@/composables/app-log/record-log'
import { CACHE_FOLDER, filesAt, listFolder, removePath } from '@/platform/files/folders'
import { readTextFile } from '@/platform/files/text-files'
import { readText, writeText } from '@/platform/storage'
import { truncateText } from '@/utils/text'
import { isDuplicateCrash } from './duplicate-crashes'
import { allowCrashReport, takeSuppressedCount } from './report-limit'

/** Where the platform's runtime leaves a file for each of its crashes. */
export const crashDir = `${CACHE_FOLDER}crash/`

const STORAGE_KEY_DONE = 'velmor.appLogCrashDone'
const MAX_DONE_NAMES = 50
const MAX_SIGNATURE_CHARS = 120

const CRASH_FILE_SKIP_SUFFIXES = [
  '.plist',
  '.bin',
  '.dat',
  '.db',
  '.sqlite',
  '.tmp',
  '.png',
  '.jpg',
  '.jpeg',
  '.gz',
  '.zip',
]
const BINARY_START = 'bplist'

interface NativeCrashFile {
  fileName: string
  /** In ms. */
  occurredAt: number
  stack: string
}

/** Whether the runtime may have told of a crash in the file: it leaves others beside them. */
function isCrashFileCandidate(fileName: string): boolean {
  const name = fileName.toLowerCase()
  if (name.length < 3 || name.includes('preparameters')) return false
  return !CRASH_FILE_SKIP_SUFFIXES.some((suffix) => name.endsWith(suffix))
}

const readCrashDoneList = () => readText(STORAGE_KEY_DONE).split('\n').filter(Boolean)

function markCrashDone(fileName: string): void {
  const names = readCrashDoneList()
  if (names.includes(fileName)) return
  writeText(STORAGE_KEY_DONE, [...names, fileName].slice(-MAX_DONE_NAMES).join('\n'))
}

/** The crash files that no earlier start has handled. */
function scanCrashFiles(): NativeCrashFile[] {
  const done = readCrashDoneList()
  const names = listFolder(crashDir).filter(
    (name) => isCrashFileCandidate(name) && !done.includes(name),
  )
  return names.flatMap((fileName) => {
    const path = crashDir + fileName
    const stack = truncateText(readTextFile(path), APP_LOG_MAX_STACK_CHARS)
    if (stack.startsWith(BINARY_START)) {
      markCrashDone(fileName)
      return []
    }
    return [{ fileName, occurredAt: filesAt(path)[0]?.modified || Date.now(), stack }]
  })
}

/** Whether the file needs no further start: it is recorded, known already or held back. */
function reportCrashFile({ fileName, occurredAt, stack }: NativeCrashFile): boolean {
  if (isDuplicateCrash(occurredAt, 'engine')) return true
  // Addresses and long numbers differ between two crashes of one kind.
  const text = (stack || fileName).replace(/0x[0-9a-f]+|\d{3,}/gi, '')
  const signature = truncateText(text, MAX_SIGNATURE_CHARS)
  if (!allowCrashReport(signature)) return true
  const message = `native crash: ${fileName.replace(/\d{2,}/g, '#')}`
  const context = takeSuppressedCount(signature)
  return enqueueAppLog('crash', 'fatal', message, stack, occurredAt, '', undefined, context)
}

function dropCrashFile({ fileName }: NativeCrashFile): void {
  markCrashDone(fileName)
  removePath(crashDir + fileName)
}

/** Records what the crash files tell; one that could not be recorded waits for the next start. */
export function reportCrashFiles(): void {
  scanCrashFiles().filter(reportCrashFile).forEach(dropCrashFile)
}

/** Removes the crash files unread. */
export function dropCrashFiles(): void {
  scanCrashFiles().forEach(dropCrashFile)
}

import type { LogContextEntry } from '@/composables/app-log/log-events'
import { isAppLogEnabled } from '@/composables/app-log/log-queue'
import { readText, removeText, writeText } from '@/platform/storage'
import { msSince } from '@/utils/ms-since'
import { redactStack } from '@/utils/redaction'

const STORAGE_KEY_RATE = 'velmor.appLogCrashRate'
const STORAGE_KEY_SUPPRESS = 'velmor.appLogCrashSuppress'

const WINDOW_MS = 60_000
const REPORTS_PER_WINDOW = 3
const MAX_SUPPRESSED_SIGNATURES = 20

/** A stored line "number|signature": the time of a report, or how many reports were held back. */
interface SignatureLine {
  number: number
  signature: string
}

function readSignatures(key: string): SignatureLine[] {
  return readText(key)
    .split('\n')
    .filter((line) => line.includes('|'))
    .map((line) => ({
      number: parseInt(line),
      signature: line.slice(line.indexOf('|') + 1),
    }))
}

function writeSignatures(key: string, lines: readonly SignatureLine[]): void {
  writeText(key, lines.map(({ number, signature }) => `${number}|${signature}`).join('\n'))
}

/** What tells one crash from another, on one line. */
function crashSignature(source: string): string {
  return (
    redactStack(source)
      .replace(/[\r\n|]/g, ' ')
      .trim() || 'unknown'
  )
}

function countSuppressed(signature: string): void {
  const lines = readSignatures(STORAGE_KEY_SUPPRESS)
  const known = lines.find((line) => line.signature === signature)
  if (known) known.number = (known.number || 0) + 1
  else lines.push({ number: 1, signature })
  writeSignatures(STORAGE_KEY_SUPPRESS, lines.slice(-MAX_SUPPRESSED_SIGNATURES))
}

/** Whether a crash may be reported now: the same one three times a minute. Those held back are counted. */
export function allowCrashReport(source: string): boolean {
  if (!isAppLogEnabled()) return false
  const now = Date.now()
  const signature = crashSignature(source)
  const recent = readSignatures(STORAGE_KEY_RATE).filter(
    ({ number }) => msSince(number) <= WINDOW_MS,
  )
  const reports = recent.filter((line) => line.signature === signature).length
  const isAllowed = reports < REPORTS_PER_WINDOW
  if (isAllowed) recent.push({ number: now, signature })
  else countSuppressed(signature)
  writeSignatures(STORAGE_KEY_RATE, recent)
  return isAllowed
}

/** How many reports of a crash were held back since the last one, for the context of the next; taken only once. */
export function takeSuppressedCount(source: string): LogContextEntry[] | undefined {
  const signature = crashSignature(source)
  const lines = readSignatures(STORAGE_KEY_SUPPRESS)
  const count = lines.find((line) => line.signature === signature)?.number
  if (!count) return undefined
  writeSignatures(
    STORAGE_KEY_SUPPRESS,
    lines.filter((line) => line.signature !== signature),
  )
  return [{ key: 'suppressed', value: String(count) }]
}

export function clearReportLimit(): void {
  removeText(STORAGE_KEY_RATE)
  removeText(STORAGE_KEY_SUPPRESS)
}

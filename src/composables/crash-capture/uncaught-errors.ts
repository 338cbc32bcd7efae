import { enqueueAppLog } from '@/composables/app-log/record-log'
import { truncateText } from '@/utils/text'
import { allowCrashReport, takeSuppressedCount } from './report-limit'

const MAX_SIGNATURE_CHARS = 120

/** A field of whatever was thrown, or all of it, as text. */
function textOf(thrown: unknown, field?: string): string {
  try {
    const value = field ? (thrown as Record<string, unknown>)[field] : thrown
    return value === undefined || value === null ? '' : String(value)
  } catch {
    return ''
  }
}

function messageOf(error: unknown): string {
  const name = textOf(error, 'name')
  const message = textOf(error, 'message')
  if (name && message) return `${name}: ${message}`
  return message || textOf(error, 'errMsg') || textOf(error) || 'js_error'
}

/** Records an error that nobody caught as a crash; for the app's error hook. Never throws. */
export function reportUncaughtError(error: unknown): void {
  const message = messageOf(error)
  const signature = truncateText(message, MAX_SIGNATURE_CHARS)
  if (!allowCrashReport(signature)) return
  const context = takeSuppressedCount(signature)
  enqueueAppLog('crash', 'fatal', message, textOf(error, 'stack'), 0, '', undefined, context)
}

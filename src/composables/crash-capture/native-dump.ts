import {
  breadcrumbText,
  buildContextJson,
  newLogEvent,
  parseBreadcrumbText,
  type LogLevel,
  type LogType,
  type QueuedLogEvent,
} from '@/composables/app-log/log-events'
import { crashClearBreadcrumbs, crashTakeDump } from '@/utils/native-crash'
import { redactStack, stripUrlQuery } from '@/utils/redaction'
import { isDuplicateCrash } from './duplicate-crashes'
import { allowCrashReport, takeSuppressedCount } from './report-limit'

const DUMP_STACK_MARKER = '--- stack ---\n'
const DUMP_BREADCRUMB_MARKER = '--- breadcrumb (oldest first) ---\n'

/** Kinds of crash that the platform's runtime sees as well. */
const SEEN_TWICE = ['exception', 'signal', 'selftest']

const MILDER_KINDS = new Map<string, { logType: LogType; level: LogLevel }>([
  ['hang', { logType: 'performance', level: 'warn' }],
  ['abnormal_bg_exit', { logType: 'crash', level: 'error' }],
])

/** A "key=value" line of the dump's head, which ends with the first section. */
function dumpField(dump: string, key: string): string {
  const head = dump.split(/^--- /m, 1)[0]!
  const line = head.split('\n').find((text) => text.startsWith(`${key}=`))
  return line?.slice(key.length + 1) ?? ''
}

/** What follows a marker, up to the other section. */
function dumpSection(dump: string, marker: string, otherMarker: string): string {
  return dump.split(marker)[1]?.split(otherMarker)[0] ?? ''
}

/** The last native crash as an event of the log; undefined when there was none or it was reported already. */
export function takeNativeDumpEvent(): QueuedLogEvent | undefined {
  const dump = crashTakeDump()
  if (!dump) return undefined
  crashClearBreadcrumbs()

  const kind = dumpField(dump, 'kind')
  const reason = redactStack(dumpField(dump, 'reason'))
  const time = parseInt(dumpField(dump, 'time'))
  const signature = reason || kind
  if (SEEN_TWICE.includes(kind) && isDuplicateCrash(time, 'plugin')) return undefined
  if (!allowCrashReport(signature)) return undefined

  const trail = parseBreadcrumbText(dumpSection(dump, DUMP_BREADCRUMB_MARKER, DUMP_STACK_MARKER))
  return newLogEvent({
    ...(MILDER_KINDS.get(kind) ?? { logType: 'crash', level: 'fatal' }),
    occurredAt: time || Date.now(),
    message: reason || 'native_crash',
    stack: redactStack(dumpSection(dump, DUMP_STACK_MARKER, DUMP_BREADCRUMB_MARKER)),
    pagePath: stripUrlQuery(trail.at(-1)?.page ?? ''),
    breadcrumb: breadcrumbText(trail),
    contextJson: buildContextJson(takeSuppressedCount(signature) ?? []),
  })
}

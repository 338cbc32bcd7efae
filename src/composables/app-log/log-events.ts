import type { AppLogEvent, Breadcrumb, LogNetworkInfo, LogRequestInfo } from '@/api/app-log'
import { readJsonRecord } from '@/utils/json-record'
import { crashNetworkType } from '@/utils/native-crash'
import { randomUuid } from '@/utils/random-id'
import { isSensitiveContextKey, redactMessage } from '@/utils/redaction'
import { truncateCodePoints, truncateText } from '@/utils/text'

export const APP_LOG_MAX_MESSAGE_CHARS = 2048
export const APP_LOG_MAX_STACK_CHARS = 16_384
export const MAX_PATH_CHARS = 512
const MAX_TRACE_ID_CHARS = 64
const MAX_CONTEXT_CHARS = 4096
const MAX_BREADCRUMB_CHARS = 1300

export type LogType = AppLogEvent['logType']
export type LogLevel = AppLogEvent['level']

/** One pair that a caller attaches to an event. */
export interface LogContextEntry {
  key: string
  value: string
}

/** An event as it waits on the device: redacted, capped and flat, one JSON text a line. */
export interface QueuedLogEvent extends Pick<
  AppLogEvent,
  'eventId' | 'occurredAt' | 'logType' | 'level' | 'message' | 'stack' | 'pagePath' | 'traceId'
> {
  requestMethod: string
  /** "" when the event has no request. */
  requestUrl: string
  requestStatus: number
  requestDurationMs: number
  requestErrorCode: string
  networkType: LogNetworkInfo['type'] | ''
  networkOnline: boolean
  /** The trail in the form of `breadcrumbText`. */
  breadcrumb: string
  /** The context in the form of `buildContextJson`. */
  contextJson: string
}

/** The trail as text, one "time|page|action" a line; the oldest steps give way when it grows too long. */
export function breadcrumbText(trail: readonly Breadcrumb[]): string {
  const lines = trail.map(({ at, page, action }) => `${at}|${page}|${action}`)
  while (lines.join('\n').length > MAX_BREADCRUMB_CHARS) lines.shift()
  return lines.join('\n')
}

export function parseBreadcrumbText(text: string): Breadcrumb[] {
  return text.split('\n').flatMap((line) => {
    const [at, page, action] = line.split('|')
    return page === undefined || action === undefined
      ? []
      : [{ at: parseInt(at!) || 0, page, action }]
  })
}

/** The context as a JSON object of texts, without what is sensitive or no longer fits; "" when nothing is left. */
export function buildContextJson(entries: readonly LogContextEntry[]): string {
  let json = ''
  for (const { key, value } of entries) {
    const name = key.trim()
    if (!name || isSensitiveContextKey(name)) continue
    const pair = `${JSON.stringify(name)}:${JSON.stringify(redactMessage(value))}`
    const longer = json ? `${json},${pair}` : pair
    if (longer.length + '{}'.length > MAX_CONTEXT_CHARS) break
    json = longer
  }
  return json && `{${json}}`
}

export const parseContextJson = (text: string) =>
  readJsonRecord(text) as Record<string, string> | undefined

const NETWORK_TYPES = ['wifi', '5g', '4g', '3g', '2g', 'offline'] as const

/** How the device is connected, as far as anybody knows. */
export function logNetworkType(): LogNetworkInfo['type'] {
  const type = crashNetworkType()
  return NETWORK_TYPES.find((known) => known === type) ?? 'unknown'
}

type EventFields = Pick<QueuedLogEvent, 'logType' | 'level' | 'message'> & Partial<QueuedLogEvent>

/** A new event with its fields cut to what the log takes; texts must be redacted before. */
export function newLogEvent(fields: EventFields): QueuedLogEvent {
  const networkType = logNetworkType()
  const event = {
    eventId: randomUuid(),
    occurredAt: Date.now(),
    stack: '',
    pagePath: '',
    traceId: '',
    requestMethod: '',
    requestUrl: '',
    requestStatus: 0,
    requestDurationMs: 0,
    requestErrorCode: '',
    networkType,
    networkOnline: networkType !== 'offline',
    breadcrumb: '',
    contextJson: '',
    ...fields,
  }
  return {
    ...event,
    message: truncateCodePoints(event.message, APP_LOG_MAX_MESSAGE_CHARS),
    stack: truncateText(event.stack, APP_LOG_MAX_STACK_CHARS),
    pagePath: truncateText(event.pagePath, MAX_PATH_CHARS),
    traceId: truncateText(event.traceId, MAX_TRACE_ID_CHARS),
  }
}

function requestOf(event: QueuedLogEvent): LogRequestInfo | undefined {
  if (!event.requestUrl) return undefined
  return {
    method: event.requestMethod,
    url: event.requestUrl,
    status: event.requestStatus,
    durationMs: event.requestDurationMs,
    errorCode: event.requestErrorCode,
  }
}

/** The event as the backend takes it. */
export function toWireEvent(event: QueuedLogEvent): AppLogEvent {
  const { eventId, occurredAt, logType, level, message, stack, pagePath, traceId } = event
  const { networkType, networkOnline } = event
  return {
    eventId,
    occurredAt,
    logType,
    level,
    message,
    stack,
    pagePath,
    traceId,
    request: requestOf(event),
    network: networkType ? { type: networkType, online: networkOnline } : undefined,
    breadcrumb: parseBreadcrumbText(event.breadcrumb),
    context: parseContextJson(event.contextJson),
  }
}

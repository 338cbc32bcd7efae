import type { LogRequestInfo } from '@/api/app-log'
import { redactMessage, redactStack } from '@/utils/redaction'
import { breadcrumbTrail, currentPagePath } from './breadcrumbs'
import {
  breadcrumbText,
  buildContextJson,
  newLogEvent,
  type LogContextEntry,
  type LogLevel,
  type LogType,
} from './log-events'
import { appendToAppLogQueue, isAppLogEnabled } from './log-queue'
import { flushAppLog } from './send-log'

const KEPT_PART = 0.1
const ALWAYS_KEPT: readonly LogType[] = ['crash', 'error', 'network']
const FLUSH_AT_EVENTS = 20

const isKept = (type: LogType) => ALWAYS_KEPT.includes(type) || Math.random() < KEPT_PART

/**
 * Records an event of the app's own log, to be sent later. False when it was not kept: the log is off, the event was left
 * out of the sample, or it could not be stored.
 *
 * @param occurredAt in ms; 0 for now
 * @param traceId the backend's id of a failed request, else ""
 */
export function enqueueAppLog(
  logType: LogType,
  level: LogLevel,
  message: string,
  stack: string,
  occurredAt: number,
  traceId: string,
  request?: LogRequestInfo,
  context: readonly LogContextEntry[] = [],
): boolean {
  if (!isAppLogEnabled() || !isKept(logType)) return false
  try {
    const queued = appendToAppLogQueue(
      newLogEvent({
        logType,
        level,
        message: redactMessage(message),
        stack: redactStack(stack),
        occurredAt: occurredAt > 0 ? occurredAt : Date.now(),
        pagePath: currentPagePath(),
        traceId,
        ...(request && {
          requestMethod: request.method,
          requestUrl: request.url,
          requestStatus: request.status,
          requestDurationMs: request.durationMs,
          requestErrorCode: request.errorCode,
        }),
        breadcrumb: breadcrumbText(breadcrumbTrail()),
        contextJson: buildContextJson(context),
      }),
    )
    if (logType === 'crash') flushAppLog(true)
    if (queued >= FLUSH_AT_EVENTS) flushAppLog(false)
    return true
  } catch {
    return false
  }
}

/** Records an unexpected error of a feature, with what helps to understand it. */
export function logAppError(message: string, context: readonly LogContextEntry[] = []): void {
  enqueueAppLog('error', 'error', message, '', 0, '', undefined, context)
}

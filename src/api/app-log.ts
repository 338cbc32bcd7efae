import { endpoint } from './endpoints'

export interface LogRequestInfo {
  method: string
  url: string
  /** HTTP status, 0 when no reply arrived. */
  status: number
  durationMs: number
  errorCode: string
}

export interface LogNetworkInfo {
  type: 'wifi' | '5g' | '4g' | '3g' | '2g' | 'offline' | 'unknown'
  online: boolean
}

/** One step of the user's way to an event. */
export interface Breadcrumb {
  at: number
  page: string
  /** "page" for a page view, else a verb and its object: "tap:contact". */
  action: string
}

export interface AppLogEvent {
  eventId: string
  occurredAt: number
  logType: 'crash' | 'error' | 'network' | 'performance'
  level: 'fatal' | 'error' | 'warn'
  message: string
  stack: string
  pagePath: string
  /** The backend's id of the failed request. */
  traceId: string
  request?: LogRequestInfo | null
  network?: LogNetworkInfo | null
  breadcrumb: Breadcrumb[]
  context?: Record<string, string> | null
}

export interface AppLogBatch {
  appKey: string
  platform: string
  appVersion: string
  buildNo: string
  osVersion: string
  deviceModel: string
  deviceId: string
  lang: string
  logs: AppLogEvent[]
}

export const AppLogResponse = {
  ok: false,
}
export type AppLogResponse = typeof AppLogResponse

export interface AppLogEndpoints {
  'POST /common/app-log': { body: AppLogBatch; reply: AppLogResponse }
}

/** The log never shows itself to the user, nor ends a session. */
export const postAppLogBatch = (batch: AppLogBatch, anonymous: boolean) =>
  endpoint('POST /common/app-log', AppLogResponse, {
    silent: true,
    keepSessionOn401: true,
    outlivesSession: true,
    anonymous,
  })(batch)

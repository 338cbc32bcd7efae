/*
 * Checks the events that the app reports and stores them in appLog, from which the latest can be
 * read back. A batch is checked whole before its first insert, so one unreadable event keeps all
 * of it out. The event id is the primary key, so an event that arrives again adds no row and
 * leaves the first as it was.
 */
import type { AppLogBatch, AppLogEvent } from '../../src/api/app-log'
import type { Backend } from '../core/backend'
import { timeFromNow, timeText } from '../core/clock'
import { Failure } from '../core/failures'

export const appLogSchema = `
  create table appLog (
    eventId text primary key, receivedAt text, occurredAt text, userId integer, logType text, level text, message text,
    pagePath text, event text, device text
  );
`

/** The client drops an event that is refused with this code, and keeps one that failed in any other way. */
const REFUSED = 51

const isEvent = (value: unknown): value is AppLogEvent => {
  // The cast proves nothing yet: for null, the optional chaining makes each field undefined, which
  // the checks below refuse.
  const event = value as Partial<AppLogEvent> | null
  const texts = [event?.eventId, event?.logType, event?.level, event?.message, event?.pagePath]
  // 1e300 is a number too, but a Date made from it is invalid and its getTime() gives NaN.
  const isTime =
    typeof event?.occurredAt === 'number' && !Number.isNaN(new Date(event.occurredAt).getTime())
  return texts.every((text) => typeof text === 'string') && isTime
}

/** Keeps the events of a batch; one that was sent twice is kept once. */
export function keepAppLog(
  backend: Backend,
  userId: number,
  { logs, ...device }: Omit<AppLogBatch, 'logs'> & { logs: unknown[] },
): void {
  if (!logs.every(isEvent)) throw new Failure(REFUSED, 'Not an event of the app log')
  for (const event of logs)
    backend.db.run(
      `insert or ignore into appLog values (:eventId, :receivedAt, :occurredAt, :userId, :logType, :level, :message,
         :pagePath, :event, :device)`,
      {
        ...event,
        event,
        device,
        userId,
        receivedAt: timeFromNow(backend),
        occurredAt: timeText(event.occurredAt),
      },
    )
}

export interface LoggedEvent {
  occurredAt: string
  logType: string
  level: string
  message: string
  pagePath: string
}

/**
 * The rowid grows with each insert, so this gives the 50 events stored last, newest first,
 * whatever time they claim to have occurred at.
 */
export const lastLogged = ({ db }: Backend): LoggedEvent[] =>
  db.all('select * from appLog order by rowid desc limit 50')

/*
 * Keeps the log of a shipment's stops and reads it back in the caller's language. The number of
 * rows also steers the journey: shipmentMoves takes it as the index of the next stop, so a row
 * added or removed elsewhere would make it repeat or skip one.
 */
import type { TrackingEvent } from '../../src/api/orders'
import type { Call } from '../core/route'
import type { Backend } from '../core/backend'
import type { Stop } from './journey'

export const trackingSchema = `
  create table trackingEvents (
    id integer primary key autoincrement,
    orderId integer references orders,
    eventTime text,
    -- Texts in three languages.
    location text,
    statusDesc text,
    lat real,
    lng real,
    carrier text,
    transportType text,
    eta text default ''
  );
  create index trackingEvents_order on trackingEvents (orderId);
`

/**
 * Spreads a stop over the columns: at becomes lat and lng, by becomes transportType. The last stop
 * is stored with an empty eta.
 */
export const addTracking = (
  { db }: Backend,
  orderId: number,
  { name, event, at: [lat, lng], carrier, by }: Stop,
  eventTime: string,
  eta = '',
): number =>
  db.insert('trackingEvents', {
    orderId,
    eventTime,
    location: name,
    statusDesc: event,
    lat,
    lng,
    carrier,
    transportType: by,
    eta,
  })

/**
 * With 2 rows stored, the shipment goes on with stops[2], its third stop.
 */
export const countTracking = ({ db }: Backend, orderId: number): number =>
  db.one<{ count: number }>(
    'select count(*) as count from trackingEvents where orderId = :orderId',
    { orderId },
  )!.count

/** Where a shipment has been, newest first. */
export const trackingOf = ({ db, lang }: Call, orderId: number, most = 100): TrackingEvent[] =>
  db.all(
    `select id, eventTime, location ->> :lang as location, lat, lng, statusDesc ->> :lang as statusDesc, carrier,
       transportType, '' as type, '' as extra, eta, 'platform' as source
     from trackingEvents where orderId = :orderId order by id desc limit :most`,
    { orderId, lang, most },
  )

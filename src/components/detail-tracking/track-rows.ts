import type { TrackingEvent } from '@/api/orders'
import { translate, type MessageKey } from '@/locale/locale'
import { dateTimeText } from '@/stores/time-texts'
import { joinWithDots, unbrokenDate } from '@/utils/text'
import { isLocated, type GeoPoint } from '../order-card/order-card-view'

/** A stop on the way of an order. */
export interface TrackRowView {
  key: number
  title: string
  meta: string
  /** The name of the place, "" when nobody has told it. */
  location: string
  place: GeoPoint
  /** A map can show it. */
  locatable: boolean
}

const TRANSPORT_LABEL_KEYS: Readonly<Partial<Record<string, MessageKey>>> = {
  SEA: 'buyerOrderDetail.transport.sea',
  RAIL: 'buyerOrderDetail.transport.rail',
  ROAD: 'buyerOrderDetail.transport.road',
}

/** The stops of an order, the newest one first; those that tell nothing are left out. */
export function buildTrackRows(events: readonly TrackingEvent[]): TrackRowView[] {
  return events.flatMap(({ lat, lng, ...event }, key) => {
    const place = { lat, lng }
    const locatable = isLocated(place)
    const text = event.statusDesc || event.location
    if (!text && !locatable) return []
    const transportKey = TRANSPORT_LABEL_KEYS[event.transportType]
    const eta = unbrokenDate(dateTimeText(event.eta))
    return {
      key,
      place,
      locatable,
      location: event.location,
      title: text || translate('buyerOrderDetail.trackGeoOnly'),
      meta: joinWithDots([
        dateTimeText(event.eventTime),
        event.location === text ? '' : event.location,
        event.carrier,
        transportKey ? translate(transportKey) : '',
        eta && translate('buyerOrderDetail.trackEta', [eta]),
      ]),
    }
  })
}

import type { Backend } from '../core/backend'
import { sameInAll, texts, type Texts } from '../core/texts'
import type { Order } from '../orders/order'
import { portTexts } from '../regions/ports'
import { DEPARTURE_PORTS, wayTo, type Place } from './places'

/** Something that a shipment reports: what happened, where, and how it travels on. "" stands for what nobody knows. */
export interface Stop extends Place {
  event: Texts
  by: 'SEA' | 'RAIL' | 'ROAD' | ''
  carrier: string
}

const EVENTS = {
  collected: texts('车辆已从车商处提走', 'Collected from the dealer', 'Забран у дилера'),
  loaded: texts(
    '已完成报关并装运',
    'Cleared for export and loaded',
    'Прошёл экспортное оформление и погрузку',
  ),
  onTheWay: texts('运输途中', 'On the way', 'В пути'),
  arrived: texts('已到达目的港', 'Arrived at the port of destination', 'Прибыл в порт назначения'),
  handedOver: texts('车辆已交付', 'Handed over', 'Передан получателю'),
}

const CARRIERS = {
  SEA: 'Velmor Ocean Line',
  RAIL: 'Velmor Rail Express',
  ROAD: 'Velmor Road Cargo',
}
const HAULIER = 'Velmor Inland Haulage'

const portPlace = (code: string, at: Place['at'] = [0, 0]): Place => ({ name: portTexts(code), at })

function dealersYard({ db }: Backend, dealerId: number): Place {
  const dealer = db.one<{ city: string; lat: number | null; lng: number | null }>(
    'select shopCity as city, latitude as lat, longitude as lng from dealers where id = :dealerId',
    { dealerId },
  )!
  return { name: JSON.parse(dealer.city), at: [dealer.lat ?? 0, dealer.lng ?? 0] }
}

/** Where both parties bring a car themselves, nobody tells the platform where it is. */
function offlineJourney({ name }: Place): Stop[] {
  const unseen = { at: [0, 0], by: '', carrier: '' } satisfies Partial<Stop>
  return [
    { ...unseen, name, event: EVENTS.collected },
    { ...unseen, name: sameInAll(''), event: EVENTS.handedOver },
  ]
}

/** The stops of a car from its dealer to its buyer. */
export function journeyOf(backend: Backend, order: Order): Stop[] {
  const arrivalPort = order.address?.portCode ?? ''
  const way = order.logisticsMode === 'platform' ? wayTo(arrivalPort) : undefined
  const yard = dealersYard(backend, order.dealerId)
  if (!way) return offlineJourney(yard)

  const departure = portPlace(order.departurePort, DEPARTURE_PORTS[order.departurePort])
  const { route, at } = way
  const onRoute = { by: route.by, carrier: CARRIERS[route.by] }
  const arrival = portPlace(arrivalPort, at)
  return [
    { ...yard, event: EVENTS.collected, by: 'ROAD', carrier: HAULIER },
    { ...departure, ...onRoute, event: EVENTS.loaded },
    { ...onRoute, name: route.name, at: route.at, event: EVENTS.onTheWay },
    { ...arrival, ...onRoute, event: EVENTS.arrived },
    { ...arrival, event: EVENTS.handedOver, by: 'ROAD', carrier: '' },
  ]
}

import type { Backend } from '../core/backend'
import { LANGS, texts, type Texts } from '../core/texts'
import type { Order } from '../orders/order'
import { portTexts } from '../regions/ports'
import { regionTexts } from '../regions/regions'
import { DEPARTURE_PORTS, wayTo, type Place } from './places'

/** Something that a shipment reports: what happened, where, and how it travels on. */
export interface Stop extends Place {
  event: Texts
  by: 'SEA' | 'RAIL' | 'ROAD'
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

/** The city where a car stands. The point of the shop on the map tells more, when it is there as well. */
function startOf({ db }: Backend, { dealerId, vehicleId }: Order): Place {
  const { cityCode, shopCity, lat, lng } = db.one<{
    cityCode: string
    shopCity: string
    lat: number | null
    lng: number | null
  }>(
    `select vehicles.cityCode, shopCity, latitude as lat, longitude as lng
     from vehicles join dealers on dealers.id = :dealerId where vehicles.id = :vehicleId`,
    { dealerId, vehicleId },
  )!
  const name = regionTexts(cityCode)
  const shop = JSON.parse(shopCity) as Partial<Texts>
  const isSame = LANGS.some((lang) => name[lang] && name[lang] === shop[lang])
  return { name, at: isSame ? [lat ?? 0, lng ?? 0] : [0, 0] }
}

/** The stops of a car that the platform ships from its dealer to its buyer. */
export function journeyOf(backend: Backend, order: Order): Stop[] {
  const arrivalPort = order.address!.portCode
  const departure = portPlace(order.departurePort, DEPARTURE_PORTS[order.departurePort])
  // It has a price for no other port.
  const { route, at } = wayTo(arrivalPort)!
  const onRoute = { by: route.by, carrier: CARRIERS[route.by] }
  const arrival = portPlace(arrivalPort, at)
  return [
    { ...startOf(backend, order), event: EVENTS.collected, by: 'ROAD', carrier: HAULIER },
    { ...departure, ...onRoute, event: EVENTS.loaded },
    { ...onRoute, name: route.name, at: route.at, event: EVENTS.onTheWay },
    { ...arrival, ...onRoute, event: EVENTS.arrived },
    { ...arrival, event: EVENTS.handedOver, by: 'ROAD', carrier: '' },
  ]
}

/*
 * Holds the fixed geography of shipments: departure ports, the points passed on the way, and the
 * arrival ports with the route that leads to each. wayTo joins the last two for a port code, and a
 * journey is built from its answer. A new arrival port needs a row in ARRIVALS that names an
 * existing route.
 */
import { texts, type Texts } from '../core/texts'

export interface Place {
  name: Texts
  /**
   * Latitude comes first. Where no point is known, the journey puts [0, 0] here.
   */
  at: [lat: number, lng: number]
}

const place = (zh: string, en: string, ru: string, lat: number, lng: number): Place => ({
  name: texts(zh, en, ru),
  at: [lat, lng],
})

/** Where cars leave China. */
export const DEPARTURE_PORTS: Record<string, Place['at']> = {
  CNNGB: [29.93, 121.85],
  CNSHA: [31.35, 121.63],
  CNTAO: [36.08, 120.3],
  CNNSA: [22.63, 113.68],
  CNTSN: [38.98, 117.75],
  CNHRG: [44.21, 80.41],
  CNMLX: [49.59, 117.43],
}

/** What a car passes on its way, and how it travels there. */
const ROUTES = {
  japanSea: { by: 'SEA', ...place('日本海', 'Sea of Japan', 'Японское море', 39.2, 133.1) },
  malacca: {
    by: 'SEA',
    ...place('马六甲海峡', 'Strait of Malacca', 'Малаккский пролив', 3.4, 100.2),
  },
  pacific: { by: 'SEA', ...place('太平洋', 'Pacific Ocean', 'Тихий океан', 30.5, -165.3) },
  khorgos: {
    by: 'ROAD',
    ...place('霍尔果斯口岸', 'Khorgos border crossing', 'Погранпереход Хоргос', 44.21, 80.41),
  },
  zabaikalsk: { by: 'RAIL', ...place('后贝加尔斯克', 'Zabaikalsk', 'Забайкальск', 49.65, 117.33) },
  erenhot: { by: 'RAIL', ...place('二连浩特', 'Erenhot', 'Эрэн-Хото', 43.65, 111.98) },
} as const

/**
 * Because ROUTES is const, by keeps its literal values. A route with a new kind of transport
 * therefore does not compile until ORIGINS has a key for it.
 */
export type Route = (typeof ROUTES)[keyof typeof ROUTES]

/** Where each kind of transport leaves China. */
export const ORIGINS: Record<Route['by'], string[]> = {
  SEA: ['CNSHA', 'CNNGB', 'CNTAO', 'CNNSA', 'CNTSN'],
  ROAD: ['CNHRG'],
  RAIL: ['CNMLX', 'CNTSN'],
}

/**
 * Several ports can share a route, whose name and point then stand for the middle of the journey.
 * The compiler checks the route names but not the port codes.
 */
const ARRIVALS: Record<string, [route: keyof typeof ROUTES, lat: number, lng: number]> = {
  RUVVO: ['japanSea', 43.11, 131.88],
  RUNJK: ['japanSea', 42.81, 132.89],
  RULED: ['malacca', 59.88, 30.2],
  RUNVS: ['malacca', 44.73, 37.79],
  RUVRS: ['zabaikalsk', 55.24, 36.66],
  RUKGD: ['malacca', 54.7, 20.45],
  KZKHG: ['khorgos', 44.23, 80.3],
  KZALA: ['khorgos', 43.24, 76.95],
  KZAAU: ['khorgos', 43.6, 51.22],
  KGFRU: ['khorgos', 42.87, 74.59],
  UZTAS: ['khorgos', 41.31, 69.28],
  BYMSQ: ['zabaikalsk', 53.9, 27.56],
  GEPTI: ['malacca', 42.15, 41.65],
  AEJEA: ['malacca', 25.01, 55.06],
  SAJED: ['malacca', 21.48, 39.17],
  SADMM: ['malacca', 26.5, 50.2],
  AZBAK: ['khorgos', 40.36, 49.88],
  MNZMU: ['erenhot', 43.72, 111.9],
  EGALY: ['malacca', 31.19, 29.87],
  MXZLO: ['pacific', 19.06, -104.3],
}

/** The way to a port of arrival and where that lies; undefined for a port that no route leads to. */
export function wayTo(portCode: string): { route: Route; at: Place['at'] } | undefined {
  // Without this check an inherited name such as 'toString' would find something that is not a
  // row.
  if (!Object.hasOwn(ARRIVALS, portCode)) return undefined
  // For RUVVO, route is 'japanSea' and at is [43.11, 131.88].
  const [route, ...at] = ARRIVALS[portCode]!
  return { route: ROUTES[route], at }
}

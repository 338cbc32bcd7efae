import { endpoint } from './endpoints'
import type { PageQuery, PageResult, PlainList } from './paging'

export interface LogisticsPlace {
  code: string
  name: string
  /** Names of the regions around it, the country first. */
  ancestors: string[]
}

export type LogisticsPlaceList = PlainList<LogisticsPlace>

export interface LogisticsQuote {
  originCode: string
  destCode: string
  routeId: number
  companyId: number
  companyName: string
  companyType: number
  isUsedCar: number
  pricingMode: 'VEHICLE' | 'BOARD' | 'CBM' | 'WEIGHT' | 'KM'
  unit: string
  /** Guests get its first digit only. */
  price: number
  priceDigits: number
  currency: string
  effectiveFrom: string
  /** '' when open-ended. */
  effectiveTo: string
  isDerived: number
}

export interface LogisticsQuotePage extends PageResult<LogisticsQuote> {
  pageSize: number
}

/** An empty place stands for any. */
export interface LogisticsQuoteQuery extends PageQuery {
  originCode?: string
  destCode?: string
}

export interface LogisticsEndpoints {
  'GET /common/v2/logistics/route-origins': { reply: LogisticsPlaceList }
  'GET /common/v2/logistics/route-dests': { reply: LogisticsPlaceList }
  'GET /common/v2/logistics/quote-list': { query: LogisticsQuoteQuery; reply: LogisticsQuotePage }
}

export const fetchLogisticsOrigins = endpoint('GET /common/v2/logistics/route-origins')
export const fetchLogisticsDestinations = endpoint('GET /common/v2/logistics/route-dests')
export const fetchLogisticsQuotes = endpoint('GET /common/v2/logistics/quote-list')

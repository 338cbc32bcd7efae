/*
 * Describes the replies of three logistics requests as sample records and builds the callers from
 * them. A record and its type share one name: the value goes to `endpoint`, the type into
 * `LogisticsEndpoints` under the same method and path. A change to a field of a record therefore
 * reaches its type and its callers together.
 */
import { endpoint } from './endpoints'
import { type PageQuery, PageResult, PlainList } from './paging'

export const LogisticsPlace = {
  code: '',
  name: '',
  /** Names of the regions around it, the country first. */
  ancestors: [''],
}
export type LogisticsPlace = typeof LogisticsPlace

export const LogisticsPlaceList = PlainList(LogisticsPlace)
export type LogisticsPlaceList = typeof LogisticsPlaceList

/**
 * The "is" flags are numbers, not booleans. The cast gives `pricingMode` its union type although
 * the sample itself is '', which is not among the modes.
 */
export const LogisticsQuote = {
  originCode: '',
  destCode: '',
  routeId: 0,
  companyId: 0,
  companyName: '',
  companyType: 0,
  isUsedCar: 0,
  pricingMode: '' as 'VEHICLE' | 'BOARD' | 'CBM' | 'WEIGHT' | 'KM',
  unit: '',
  /** Guests get its first digit only. */
  price: 0,
  priceDigits: 0,
  currency: '',
  effectiveFrom: '',
  /** '' when open-ended. */
  effectiveTo: '',
  isDerived: 0,
}
export type LogisticsQuote = typeof LogisticsQuote

/**
 * `pageSize` stands after the spread, so it would win over a field of that name in the page.
 */
export const LogisticsQuotePage = {
  ...PageResult(LogisticsQuote),
  pageSize: 0,
}
export type LogisticsQuotePage = typeof LogisticsQuotePage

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

export const fetchLogisticsOrigins = endpoint(
  'GET /common/v2/logistics/route-origins',
  LogisticsPlaceList,
)
export const fetchLogisticsDestinations = endpoint(
  'GET /common/v2/logistics/route-dests',
  LogisticsPlaceList,
)
export const fetchLogisticsQuotes = endpoint(
  'GET /common/v2/logistics/quote-list',
  LogisticsQuotePage,
)

/*
 * Answers three GET routes about sending a car abroad: where it can start, where it can go, and
 * what carriers ask in between. A request for quotes filters the ready-made list QUOTES, cuts one
 * page from it and only then shapes the quotes of that page for their reader. Language, masking of
 * the price and dates of validity depend on the call, so they are added per request and not kept
 * in the list.
 */
import type { DictPort } from '../../src/api/dictionaries'
import type {
  LogisticsPlace,
  LogisticsQuote,
  LogisticsQuotePage,
  LogisticsQuoteQuery,
} from '../../src/api/logistics'
import type { Domain } from '../core/backend'
import { dayInChina, timeText } from '../core/clock'
import { pageOf } from '../core/lists'
import { filter, paging, text } from '../core/readers'
import { route, type Call } from '../core/route'
import { anyone } from '../core/who'
import { dictPorts } from '../regions/ports'
import { QUOTES, type Quote } from './quotes'

const CHINA = 'CHN000000'

const asPlace = ({ portCode, portName, countryName }: DictPort): LogisticsPlace => ({
  code: portCode,
  name: portName,
  ancestors: [countryName],
})

/** The first day of this month, and the last of the next: carriers change their prices then. */
function validity(call: Call): Pick<LogisticsQuote, 'effectiveFrom' | 'effectiveTo'> {
  // The month is that of the day in China: at 20:00 UTC on 31 October it is already 11.
  const [year, month] = dayInChina(call).split('-').map(Number) as [number, number]
  const day = (inMonth: number, date: number) =>
    timeText(Date.UTC(year, inMonth - 1, date)).slice(0, 10)
  // Date 0 is the last day of the month before. In October, month + 2 is 12, and day 0 of December
  // is 30 November. Date.UTC carries months beyond 12 into the next year.
  return { effectiveFrom: day(month, 1), effectiveTo: day(month + 2, 0) }
}

/** A quote as the caller may read it: guests get the first digit of its price only. */
function showQuote(call: Call, { carrier, ...quote }: Quote): LogisticsQuote {
  const { lang, user } = call
  const { pricingMode, unit, currency, name } = carrier
  // Prices are whole numbers of at least 1, so the first character is a digit. A guest gets 1 for
  // a price of 1234, with priceDigits 4.
  const digits = String(quote.price)
  return {
    ...quote,
    companyName: name[lang],
    companyType: ['SEA', 'RAIL', 'ROAD'].indexOf(carrier.by) + 1,
    isUsedCar: 1,
    pricingMode,
    unit,
    price: user ? quote.price : Number(digits[0]),
    priceDigits: digits.length,
    currency,
    ...validity(call),
    isDerived: 0,
  }
}

/**
 * A code that is empty or absent does not narrow the search, so a query with neither finds all
 * quotes.
 */
function listQuotes(call: Call, query: LogisticsQuoteQuery): LogisticsQuotePage {
  const { originCode, destCode, pageSize = 20 } = query
  const found = QUOTES.filter(
    (quote) =>
      (!originCode || quote.originCode === originCode) &&
      (!destCode || quote.destCode === destCode),
  )
  const page = pageOf(found, query)
  return { ...page, pageSize, list: page.list.map((quote) => showQuote(call, quote)) }
}

/** What it costs to send a car abroad. */
export const logistics: Domain = {
  routes: [
    route('GET /common/v2/logistics/route-origins', anyone, ({ lang }) => ({
      list: dictPorts(lang, CHINA).map(asPlace),
    })),
    route('GET /common/v2/logistics/route-dests', anyone, ({ lang }) => ({
      list: dictPorts(lang)
        .filter(({ price }) => price)
        .map(asPlace),
    })),
    route(
      'GET /common/v2/logistics/quote-list',
      anyone,
      { ...paging, originCode: filter(text), destCode: filter(text) },
      (call) => listQuotes(call, call.query),
    ),
  ],
}

import type { LogisticsQuote } from '../../src/api/logistics'
import { spread } from '../core/lists'
import { texts, type Texts } from '../core/texts'
import { dictPorts } from '../regions/ports'
import { ORIGINS, wayTo, type Route } from '../tracking/places'

interface Carrier {
  name: Texts
  by: Route['by']
  pricingMode: LogisticsQuote['pricingMode']
  unit: string
  currency: 'CNY' | 'USD'
}

const carrier = (
  by: Route['by'],
  pricingMode: LogisticsQuote['pricingMode'],
  unit: string,
  currency: 'CNY' | 'USD',
  name: Texts,
): Carrier => ({ name, by, pricingMode, unit, currency })

const CARRIERS: Carrier[] = [
  carrier(
    'SEA',
    'VEHICLE',
    'car',
    'USD',
    texts('蓝鲸滚装', 'Blue Whale Ro-Ro', 'Blue Whale Ro-Ro'),
  ),
  carrier(
    'SEA',
    'VEHICLE',
    'car',
    'CNY',
    texts('东方车船', 'Orient Car Lines', 'Orient Car Lines'),
  ),
  carrier(
    'SEA',
    'CBM',
    'm³',
    'USD',
    texts('海桥集装箱', 'Seabridge Containers', 'Seabridge Containers'),
  ),
  carrier(
    'SEA',
    'WEIGHT',
    't',
    'CNY',
    texts('远岸航运', 'Far Shore Shipping', 'Far Shore Shipping'),
  ),
  carrier(
    'ROAD',
    'VEHICLE',
    'car',
    'CNY',
    texts('丝路汽运', 'Silk Road Haulage', 'Silk Road Haulage'),
  ),
  carrier(
    'ROAD',
    'BOARD',
    'truck',
    'CNY',
    texts('天山板车', 'Tianshan Car Trucks', 'Tianshan Car Trucks'),
  ),
  carrier('ROAD', 'KM', 'km', 'CNY', texts('草原快运', 'Steppe Express', 'Steppe Express')),
  carrier(
    'RAIL',
    'VEHICLE',
    'car',
    'CNY',
    texts('欧亚铁运', 'Eurasia Rail Cargo', 'Eurasia Rail Cargo'),
  ),
  carrier(
    'RAIL',
    'CBM',
    'm³',
    'CNY',
    texts('北方班列', 'Northern Block Trains', 'Northern Block Trains'),
  ),
]

/** By what the price of one car becomes that of a unit: a truck takes seven cars, a way is about 1300 km long. */
const PER_UNIT: Record<LogisticsQuote['pricingMode'], number> = {
  VEHICLE: 1,
  BOARD: 6.4,
  CBM: 1 / 13,
  WEIGHT: 1 / 1.8,
  KM: 1 / 1300,
}

const CNY_PER_USD = 7.1

/** Where cars are taken over: those that leave China over land can be brought to the border, or be fetched at a seaport. */
const originsOf = (by: Route['by']) => [...new Set([...ORIGINS[by], ...ORIGINS.SEA])]

/** How much of the span between the lowest and the highest price is asked: over land, more from the coast. */
function shareOf(route: string, by: Route['by'], isFar: boolean): number {
  const share = spread(`price ${route}`, 100) / 100
  return by === 'SEA' ? share : (isFar ? 1 + share : share) / 2
}

export interface Quote extends Pick<
  LogisticsQuote,
  'originCode' | 'destCode' | 'routeId' | 'companyId' | 'price'
> {
  carrier: Carrier
}

/** What the carriers ask, the places in their order and the cheapest first. */
export const QUOTES: Quote[] = dictPorts('zh')
  .flatMap(({ portCode: destCode, minPrice, price: maxPrice }) => {
    const by = maxPrice ? wayTo(destCode)?.route.by : undefined
    return (by ? originsOf(by) : []).flatMap((originCode) =>
      CARRIERS.flatMap((carrier, index): Omit<Quote, 'routeId'>[] => {
        const route = `${originCode} ${destCode} ${index}`
        // Not everybody goes everywhere, and who counts the kilometres stays near the border.
        if (carrier.by !== by || spread(route, 4) === 0) return []
        const isFar = !ORIGINS[by].includes(originCode)
        if (isFar && carrier.pricingMode === 'KM') return []
        const perCar = minPrice + (maxPrice - minPrice) * shareOf(route, by, isFar)
        const inCurrency = carrier.currency === 'USD' ? perCar / CNY_PER_USD : perCar
        const price = Math.max(Math.round(inCurrency * PER_UNIT[carrier.pricingMode]), 1)
        return [{ originCode, destCode, companyId: index + 1, price, carrier }]
      }),
    )
  })
  .map((quote, index) => ({ ...quote, routeId: index + 1 }))

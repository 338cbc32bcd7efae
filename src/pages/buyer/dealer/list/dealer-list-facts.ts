import type { Dealer } from '@/api/dealers'
import { dealerBrandNames } from '@/components/dealer-card/dealer-card-view'
import type { SpecRow } from '@/components/spec-table/spec-groups'
import { META_SEPARATOR } from '@/components/vehicle-card/vehicle-card-view'
import {
  DEALER_SCOPES,
  DEALER_SERVICES,
  DEALER_TYPES,
  dealerWord,
  dealerWords,
} from '@/composables/texts/dealer-words'
import { translate, type MessageKey } from '@/locale/locale'
import { joinNonEmpty, joinWithDots } from '@/utils/text'

// What a dealer's card in the list tells, in the user's language.

const MOST_METRICS = 3

/** The first texts, and how many more there are: "A · B · C +2". */
export function joinWithDotsCapped(texts: readonly string[], most: number): string {
  const more = texts.length - most
  return joinWithDots(texts.slice(0, most)) + (more > 0 ? ` +${more}` : '')
}

/** The kind of the dealer and where it is: an address is longer than a line, which may end inside it. */
export const dealerListMeta = ({ dealerType, companyAddress, shopCity }: Dealer): string =>
  joinNonEmpty([dealerWord(DEALER_TYPES, dealerType), companyAddress || shopCity], META_SEPARATOR)

export function buildDealerCardSpecs(dealer: Dealer): SpecRow[] {
  const scopes = dealerWords(DEALER_SCOPES, dealer.scopeTags)
  const services = dealerWords(DEALER_SERVICES, dealer.serviceTags)
  return [
    { label: translate('common.shopScope'), value: joinWithDots(scopes) },
    {
      label: translate('common.shopBrands'),
      value: joinWithDotsCapped(dealerBrandNames(dealer), 3),
    },
    { label: translate('common.shopServices'), value: joinWithDotsCapped(services, 4) },
  ].filter(({ value }) => value)
}

/** The figures that say most of what is known: the cars on sale always, the others when there are any. */
export function buildDealerCardMetrics(dealer: Dealer): SpecRow[] {
  const { vehicleCount, exportMarkets, scale } = dealer
  const others: [MessageKey, number | null | undefined][] = [
    ['buyerDealerList.metricExportMarkets', exportMarkets.length],
    ['buyerDealerList.metricYearlyVolume', scale?.yearlyVolume],
    ['buyerDealerList.metricShowroom', scale?.showroomArea],
    ['buyerDealerList.metricStock', scale?.stockVehicles],
    ['buyerDealerList.metricEmployees', scale?.employees],
  ]
  const known = others.filter(([, figure]) => (figure ?? 0) > 0)
  return [['buyerDealerList.metricOnSale', vehicleCount] as const, ...known]
    .slice(0, MOST_METRICS)
    .map(([labelKey, figure]) => ({ label: translate(labelKey), value: String(figure) }))
}

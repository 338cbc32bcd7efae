/*
 * Turns quotes and places into what the logistics page shows: the texts of a row, the label and
 * options of a route menu, and a count of distinct texts. Codes are looked up in the place lists
 * that the caller passes in, and a code that is not found is shown as it is. Nothing is kept
 * between calls, but the texts follow the locale at the time of the call.
 */
import type { LogisticsPlace, LogisticsQuote } from '@/api/logistics'
import type { DropdownOption } from '@/components/filter-dropdown/dropdown-option'
import { META_SEPARATOR } from '@/components/vehicle-card/vehicle-card-view'
import { translate, type MessageKey } from '@/locale/locale'
import { formatMoney } from '@/utils/money-format'
import { joinNonEmpty } from '@/utils/text'

/** The places that freight goes from and to. */
export interface RoutePlaces {
  origins: readonly LogisticsPlace[]
  dests: readonly LogisticsPlace[]
}

/**
 * A mode that is not listed here has no message, and toQuoteRow then shows its code.
 */
const PRICING_MODES = new Map<string, MessageKey>([
  ['VEHICLE', 'enum.buyerLogistics.pricingMode.vehicle'],
  ['BOARD', 'enum.buyerLogistics.pricingMode.board'],
  ['CBM', 'enum.buyerLogistics.pricingMode.cbm'],
  ['WEIGHT', 'enum.buyerLogistics.pricingMode.weight'],
  ['KM', 'enum.buyerLogistics.pricingMode.km'],
])

const findPlace = (places: readonly LogisticsPlace[], code: string) =>
  places.find((place) => place.code === code)

/** What a carrier asks for a route. Guests get the first digit of the price only. */
export function toQuoteRow(
  quote: LogisticsQuote,
  { origins, dests }: RoutePlaces,
  isGuest: boolean,
) {
  const { originCode, destCode, companyName, pricingMode, effectiveTo } = quote
  // Kept whole, as both the name and the first ancestor are read from it: for Moscow, with Russia
  // and Europe, the meta line begins with "Russia".
  const dest = findPlace(dests, destCode)
  const modeKey = PRICING_MODES.get(pricingMode)
  const price = formatMoney(quote.price, quote.currency)
  // An empty date stays an empty text, so that no "valid until" appears without a day.
  const validity = effectiveTo && translate('buyerLogistics.validUntil', [effectiveTo])
  return {
    originName: findPlace(origins, originCode)?.name ?? originCode,
    destName: dest?.name ?? destCode,
    meta: joinNonEmpty(
      [dest?.ancestors[0] ?? '', companyName, modeKey ? translate(modeKey) : pricingMode],
      META_SEPARATOR,
    ),
    priceText: isGuest && price ? translate('buyerLogistics.priceMasked', [price]) : price,
    noteText: isGuest ? translate('buyerLogistics.priceSignIn') : validity,
  }
}

/** One of the two menus; its first option stands for any place. */
export function buildRouteMenu(
  value: string,
  places: readonly LogisticsPlace[],
  titleKey: MessageKey,
): { label: string; options: DropdownOption[] } {
  // With nothing chosen this is empty and the label takes the placeholder; an unlisted code such
  // as "CNTSN" names itself.
  const name = findPlace(places, value)?.name || value
  return {
    label: translate(titleKey, [name || translate('buyerLogistics.destPlaceholder')]),
    options: [
      { value: '', label: translate('common.filter.all') },
      ...places.map((place) => ({ value: place.code, label: place.name })),
    ],
  }
}

/**
 * Empty texts are not counted: "A", "", "A" and "B" make 2.
 */
export const countDistinct = (texts: readonly string[]): number =>
  new Set(texts.filter(Boolean)).size

/*
 * Turns a saved vehicle into the view of a used-vehicle card, adding a tag and prices that follow
 * the currency.
 */
import type { FavoriteVehicle } from '@/api/favorites'
import { LISTING_SOLD } from '@/api/vehicles'
import {
  buildUsedVehicleCard,
  type VehicleCardView,
} from '@/components/vehicle-card/vehicle-card-view'
import { translate } from '@/locale/locale'
import { convertFromCny, currentCurrency } from '@/stores/currency'
import { approxUsdText } from '@/stores/price-texts'
import { formatMoney } from '@/utils/money-format'

/**
 * Sold comes first: a recommended car that is sold carries the sold tag alone.
 */
function tagTextOf({ status, isRecommended }: FavoriteVehicle): string {
  if (status === LISTING_SOLD) return translate('buyerVehicleDetailUsed.statusSold')
  return isRecommended ? translate('buyerMineFavorites.tagRecommended') : ''
}

/** A saved car, with its price in full. */
export function buildFavoriteCard(vehicle: FavoriteVehicle): VehicleCardView {
  const { vehicleId, price } = vehicle
  const card = { ...vehicle, id: vehicleId, suggestedPrice: 0 }
  return {
    ...buildUsedVehicleCard(card, tagTextOf(vehicle), true),
    // A getter after the spread, so it wins over a price text from there and is worked out at
    // every read. Copying the card with a spread would freeze the text.
    get priceText() {
      return formatMoney(convertFromCny(price), currentCurrency.value)
    },
    get guideText() {
      return approxUsdText(price)
    },
  }
}

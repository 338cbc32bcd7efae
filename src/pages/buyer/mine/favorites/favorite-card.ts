import type { FavoriteVehicle } from '@/api/favorites'
import {
  buildUsedVehicleCard,
  type VehicleCardView,
} from '@/components/vehicle-card/vehicle-card-view'
import { translate } from '@/locale/locale'
import { convertFromCny, currentCurrency } from '@/stores/currency'
import { approxUsdText } from '@/stores/price-texts'
import { formatMoney } from '@/utils/money-format'

/** A saved car, with its price in full. */
export function buildFavoriteCard(vehicle: FavoriteVehicle): VehicleCardView {
  const { vehicleId, price, isRecommended } = vehicle
  const tagText = isRecommended ? translate('buyerMineFavorites.tagRecommended') : ''
  return {
    ...buildUsedVehicleCard({ ...vehicle, id: vehicleId, suggestedPrice: 0 }, tagText, true),
    get priceText() {
      return formatMoney(convertFromCny(price), currentCurrency.value)
    },
    get guideText() {
      return approxUsdText(price)
    },
  }
}

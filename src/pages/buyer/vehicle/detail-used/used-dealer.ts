/*
 * Builds the view of a dealer card from a dealer, a picture address settled by the caller and a
 * count of cars on sale. It keeps no state and requests nothing, so a changed picture or count
 * needs another call.
 */
import type { VehicleDealer } from '@/api/used-cars'
import type { DealerCardView } from '@/components/dealer-card/dealer-card.vue'
import { findDealerTier } from '@/components/dealer-card/dealer-tier'
import { META_SEPARATOR } from '@/components/vehicle-card/vehicle-card-view'
import { translate } from '@/locale/locale'
import { joinNonEmpty } from '@/utils/text'

/** Who sells a car; the avatar is an address that can be shown, or "". */
export function buildDealerCardView(
  dealer: VehicleDealer,
  avatar: string,
  onSaleCount: number,
): DealerCardView {
  const { labelKey, tone } = findDealerTier(dealer.tier)
  // A count of 0 gives an empty text, so the meta line then holds just the company address,
  // without a separator before it.
  const countText =
    onSaleCount > 0 ? translate('buyerVehicleDetailUsed.dealerOnSaleCount', [onSaleCount]) : ''
  return {
    id: dealer.id,
    avatar,
    name: dealer.enterpriseName,
    tierText: labelKey && translate(labelKey),
    tierTone: tone,
    meta: joinNonEmpty([countText, dealer.companyAddress], META_SEPARATOR),
  }
}

/*
 * Turns the dealer of a car into the view of a dealer card. The card is computed from the dealer
 * at hand and computed again when the separately loaded number of cars on sale arrives.
 */
import { computed, watch } from 'vue'
import { fetchDealerDetail } from '@/api/dealers'
import type { VehicleDealer } from '@/api/used-cars'
import type { DealerCardView } from '@/components/dealer-card/dealer-card.vue'
import { findDealerTier } from '@/components/dealer-card/dealer-tier'
import { META_SEPARATOR } from '@/components/vehicle-card/vehicle-card-view'
import { useRecordLoader } from '@/composables/use-record-loader'
import { translate } from '@/locale/locale'
import { joinNonEmpty } from '@/utils/text'

/** Who sells a car. */
function buildDealerCardView(dealer: VehicleDealer, onSaleCount: number): DealerCardView {
  const { labelKey, tone } = findDealerTier(dealer.tier)
  // The count is 0 also until the shop is loaded; the text is then empty and `joinNonEmpty` leaves
  // it out of the line.
  const countText =
    onSaleCount > 0 ? translate('buyerVehicleDetailUsed.dealerOnSaleCount', [onSaleCount]) : ''
  return {
    id: dealer.id,
    avatar: dealer.avatar || dealer.logo,
    name: dealer.enterpriseName,
    tierText: labelKey && translate(labelKey),
    tierTone: tone,
    meta: joinNonEmpty([countText, dealer.companyAddress], META_SEPARATOR),
  }
}

/** The card of a car's dealer. How many cars the dealer has on sale comes after the rest. */
export function useUsedDealerCard(dealer: () => VehicleDealer) {
  const { record: shop, load } = useRecordLoader(() =>
    fetchDealerDetail(dealer().id, { page: 1, pageSize: 1 }),
  )
  // Loads at once and again when the id changes; a new object for the same dealer does not load
  // again.
  watch(() => dealer().id, load, { immediate: true })

  return computed(() => buildDealerCardView(dealer(), shop.value?.dealer?.vehicleCount ?? 0))
}

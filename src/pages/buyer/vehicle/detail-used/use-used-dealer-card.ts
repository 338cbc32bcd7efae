/*
 * Turns the dealer of the shown car into the texts and picture of a dealer card. The card is
 * computed from the page's record and from a count of cars on sale, which starts at 0 and is
 * filled in by a separate request. The card can therefore show before that request ends, and gains
 * the count in its meta line once `loadOnSaleCount` has an answer.
 */
import { computed, ref, type Ref } from 'vue'
import { fetchDealerDetail } from '@/api/dealers'
import type { VehicleDealer } from '@/api/used-cars'
import type { DealerCardView } from '@/components/dealer-card/dealer-card.vue'
import { findDealerTier } from '@/components/dealer-card/dealer-tier'
import { META_SEPARATOR } from '@/components/vehicle-card/vehicle-card-view'
import { translate } from '@/locale/locale'
import { joinNonEmpty } from '@/utils/text'
import type { UsedCarPage } from './load-used-detail'

/** Who sells a car. */
function buildDealerCardView(dealer: VehicleDealer, onSaleCount: number): DealerCardView {
  // A tier without a label key leaves `tierText` falsy, and no translation is looked up for it.
  const { labelKey, tone } = findDealerTier(dealer.tier)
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

/** The dealer of the car that a page shows. How many cars the dealer has on sale may come after the rest. */
export function useUsedDealerCard(shown: Readonly<Ref<UsedCarPage | undefined>>) {
  const onSaleCount = ref(0)

  async function loadOnSaleCount(): Promise<void> {
    const dealerId = shown.value?.car.dealer?.id ?? 0
    // Without a record, a dealer or a positive id there is nobody to ask about, so no request is
    // sent.
    if (dealerId <= 0) return
    // Just the dealer's total is read from the reply, so one car per page is enough. A failed
    // request counts as 0, which leaves the count out of the card.
    const reply = await fetchDealerDetail(dealerId, { page: 1, pageSize: 1 }).catch(() => undefined)
    onSaleCount.value = reply?.dealer?.vehicleCount ?? 0
  }

  const dealer = computed(() => {
    const seller = shown.value?.car.dealer
    return seller ? buildDealerCardView(seller, onSaleCount.value) : undefined
  })

  return { dealer, loadOnSaleCount }
}

import type { Dealer } from '@/api/dealers'
import { translate } from '@/locale/locale'
import { joinNonEmpty } from '@/utils/text'
import { META_SEPARATOR } from '../vehicle-card/vehicle-card-view'
import type { DealerCardView } from './dealer-card.vue'
import { findDealerTier } from './dealer-tier'

type Address = Pick<Dealer, 'companyAddress'> & Partial<Pick<Dealer, 'shopAddress' | 'shopCity'>>

/** A seller as the thing that is sold tells of it, or as its shop does. */
export type Seller = Pick<Dealer, 'id' | 'enterpriseName' | 'avatar' | 'logo' | 'tier'> &
  Address &
  Partial<Pick<Dealer, 'vehicleCount'>>

/** Where one finds the shop, else the company. */
export const dealerAddress = ({ shopAddress, companyAddress, shopCity }: Address): string =>
  shopAddress || companyAddress || shopCity || ''

/** What the shop mainly sells. */
export const dealerBrandNames = ({ mainBrands }: Pick<Dealer, 'mainBrands'>): string[] =>
  mainBrands.map(({ name }) => name).filter(Boolean)

export function buildDealerCardView(seller: Seller): DealerCardView {
  const { id, enterpriseName, avatar, logo, vehicleCount = 0 } = seller
  const { labelKey, tone } = findDealerTier(seller.tier)
  const countText =
    vehicleCount > 0 ? translate('buyerVehicleDetailUsed.dealerOnSaleCount', [vehicleCount]) : ''
  return {
    id,
    avatar: avatar || logo,
    name: enterpriseName,
    tierText: translate(labelKey),
    tierTone: tone,
    meta: joinNonEmpty([countText, dealerAddress(seller)], META_SEPARATOR),
  }
}

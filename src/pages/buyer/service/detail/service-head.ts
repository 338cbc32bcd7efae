/*
 * Builds the pictures, title block, price and band of facts for a service's page. The seller may
 * be missing: whatever depends on it is then left out, and the rest can show already. The texts
 * are translated at the moment of the call, so a caller that wants them to follow the language has
 * to build them again.
 */
import type { PublicServiceProduct } from '@/api/service-products'
import type { Seller } from '@/components/dealer-card/dealer-card-view'
import { dealerTierTone, findDealerTier } from '@/components/dealer-card/dealer-tier'
import type {
  BandCell,
  DetailPriceView,
  VehicleIdentity,
} from '@/components/detail-head/detail-head-view'
import { translate } from '@/locale/locale'
import { formatPrice } from '@/stores/currency'

// The texts at the head of a service's page, in the user's language and currency.

/** The cover first, each picture once. */
export const serviceImages = ({ coverImage, images }: PublicServiceProduct): { url: string }[] =>
  [...new Set([coverImage, ...images])].filter(Boolean).map((url) => ({ url }))

export function buildServiceIdentity(title: string, seller?: Seller): VehicleIdentity {
  // A missing seller is looked up as "", which has no label and so gives no tier.
  const { labelKey, tone } = findDealerTier(seller?.tier ?? '')
  const name = seller?.enterpriseName
  return {
    eyebrow: name ? translate('buyerServiceDetail.eyebrow', [name]) : '',
    name: title,
    meta: '',
    tier: labelKey ? { text: translate(labelKey), tone: dealerTierTone(tone) } : undefined,
    chips: [],
  }
}

export const buildServicePrice = (price: number): DetailPriceView => {
  // An empty price text gives way to the words for a negotiable price.
  return { amountText: formatPrice(price) || translate('common.priceNegotiable') }
}

/**
 * Cells without text are dropped at the end: with no seller's name only the number, such as "#7",
 * is left.
 */
export const buildServiceBand = (id: number, seller?: Seller): BandCell[] =>
  [
    { text: `#${id}`, label: translate('buyerServiceDetail.bandNo'), icon: 'tag' },
    {
      text: seller?.enterpriseName ?? '',
      label: translate('buyerServiceDetail.bandDealer'),
      icon: 'store',
    },
  ].filter(({ text }) => text)

import type { DealerTier } from '@/api/shop'
import type { MessageKey } from '@/locale/locale'

export interface DealerTierOption {
  value: DealerTier | ''
  /** Names the tier; "" for none. */
  labelKey: MessageKey
  tone: string
}

/** What the platform thinks of a dealer, from the best. */
export const DEALER_TIERS: readonly DealerTierOption[] = [
  { value: 'gold', labelKey: 'enum.buyerDealerList.tier.gold', tone: 'gold' },
  { value: 'silver', labelKey: 'enum.buyerDealerList.tier.silver', tone: 'silver' },
  { value: 'advanced', labelKey: 'enum.buyerDealerList.tier.advanced', tone: 'blue' },
]

const NO_TIER: DealerTierOption = { value: '', labelKey: '', tone: '' }

/** The tier of a record; one without any text for a value that is not known. */
export function findDealerTier(value: string): DealerTierOption {
  return DEALER_TIERS.find((tier) => tier.value === value) ?? NO_TIER
}

/** The tone of a dealer's tier tag: the two best have one of their own. */
export function dealerTierTone(tone: string): 'gold' | 'silver' | 'plain' {
  return tone === 'gold' || tone === 'silver' ? tone : 'plain'
}

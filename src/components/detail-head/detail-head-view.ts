// What the head of a car's page shows, in the user's language and currency. Empty texts are left out.

export interface IdentityChip {
  text: string
  /** From the one that stands out most; a dealer's tier has a tone of its own. */
  tone: 'hot' | 'gold' | 'plain' | 'goldTier' | 'silverTier'
}

export interface VehicleIdentity {
  /** Above the name. */
  eyebrow: string
  name: string
  meta: string
  chips: readonly IdentityChip[]
}

export interface DetailPriceView {
  amountText: string
  /** Roughly in US dollars. */
  usdText?: string
  guideText: string
  saveOffText?: string
}

/** One of the key facts. */
export interface BandCell {
  text: string
  label: string
  /** An icon of the control kit. */
  icon: string
}

/** Why the car cannot be bought. */
export interface StatusStamp {
  text: string
  /** It is over; otherwise it may change. */
  neutral: boolean
}

// What the head of a car's page shows, in the user's language and currency. Empty texts are left out.

export interface IdentityChip {
  text: string
  /** From the one that stands out most. */
  tone: 'hot' | 'gold' | 'plain'
}

export interface VehicleIdentity {
  /** Above the name. */
  eyebrow: string
  name: string
  meta: string
  /** What the platform thinks of its seller. */
  tier?: { text: string; tone: string }
  /** Below the key facts, since there can be many. */
  chips: readonly IdentityChip[]
}

export interface DetailPriceView {
  amountText: string
  /** Roughly in US dollars. */
  usdText?: string
  guideText?: string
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

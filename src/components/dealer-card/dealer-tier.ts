/** The tone of a dealer's tier tag: the two best have one of their own. */
export function dealerTierTone(tone: string): 'gold' | 'silver' | 'plain' {
  return tone === 'gold' || tone === 'silver' ? tone : 'plain'
}

/** A button of the bar at the bottom of a page; its key comes back with the tap. */
export interface BottomBarAction {
  key: string
  text: string
  primary?: boolean
  /** "gold" or "primary"; any other word leaves it to `primary`, and without that the button is outlined. */
  tone?: string
  /** A dot before the text, such as the paint that was picked. */
  dotColor?: string
  /** It is being done: another tap counts for nothing. */
  busy?: boolean
}

export function bottomBarTone({ primary, tone }: BottomBarAction) {
  if (tone === 'gold') return 'gold'
  return primary || tone === 'primary' ? 'primary' : 'ghost'
}

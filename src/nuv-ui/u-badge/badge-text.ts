/** What a bubble says: a count above `max` is cut to it with a "+". */
export function badgeText(value: number | string = '', max = 0): string {
  return typeof value === 'number' && max > 0 && value > max ? `${max}+` : String(value)
}

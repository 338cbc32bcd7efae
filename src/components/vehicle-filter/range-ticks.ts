import type { RangeState } from './filter-item'

export interface RangeTickView {
  value: number
  label: string
  /** The share of the scale that the label stands in the middle of; the outer ones stand at its ends. */
  share: number
  /** A bound that is chosen, or a value between the bounds. */
  tone: 'on' | 'in' | ''
}

/** The chosen bounds in figures, "" while there are none. */
export function rangeText({ low, high, max }: RangeState): string {
  if (high >= max) return low > 0 ? `≥ ${low}` : ''
  return low > 0 ? `${low}–${high}` : `≤ ${high}`
}

/** The labels under a range; the last position is that of no limit. */
export function rangeTicks(range: RangeState, anyLabel: string): RangeTickView[] {
  const { ticks, low, high, max } = range
  const last = ticks.length - 1
  const isFull = low === 0 && high >= max

  function toneOf(value: number, index: number) {
    if (index === last) return high >= max ? 'on' : ''
    if (isFull) return ''
    if (value === low || value === high) return 'on'
    return value > low && value < high ? 'in' : ''
  }

  return ticks.map((value, index) => {
    const left = index ? (ticks[index - 1]! + value) / 2 : 0
    const right = index < last ? (value + ticks[index + 1]!) / 2 : max
    return {
      value,
      label: index === last ? anyLabel : String(value),
      share: (right - left) / max,
      tone: toneOf(value, index),
    }
  })
}

import type { CartItem } from '@/api/cart'
import { convertFromCny } from '@/stores/currency'

/** What a shop has in the cart. */
export interface CartGroup {
  /** 0 for what has no shop. */
  dealerId: number
  name: string
  logo: string
  items: readonly CartItem[]
}

/** "none" when nothing of it can be bought. */
export type CartGroupSelectState = 'none' | 'off' | 'half' | 'on'

/** By shop, in the order in which each comes first. */
export function groupCartRows(items: readonly CartItem[]): CartGroup[] {
  const groups = new Map<number, CartGroup & { items: CartItem[] }>()
  for (const item of items) {
    const { dealerId, dealerName: name, dealerLogo: logo } = item
    const group = groups.get(dealerId)
    if (group) group.items.push(item)
    else groups.set(dealerId, { dealerId, name, logo, items: [item] })
  }
  return [...groups.values()]
}

export const payableItems = (items: readonly CartItem[]) =>
  items.filter(({ purchasable }) => purchasable)

export function cartGroupSelectState(
  items: readonly CartItem[],
  selected: ReadonlySet<number>,
): CartGroupSelectState {
  const payable = payableItems(items)
  if (payable.length === 0) return 'none'
  const count = payable.filter(({ id }) => selected.has(id)).length
  if (count === 0) return 'off'
  return count < payable.length ? 'half' : 'on'
}

/** The selection after a tap on what stands for these items: all of them, or none when all were selected. */
export function toggleItems(
  items: readonly CartItem[],
  selected: ReadonlySet<number>,
): ReadonlySet<number> {
  const isOn = cartGroupSelectState(items, selected) === 'on'
  const next = new Set(selected)
  for (const { id } of payableItems(items)) {
    if (isOn) next.delete(id)
    else next.add(id)
  }
  return next
}

/** In the display currency, added up from the prices as they are shown, so that everybody gets the same sum. */
export const cartTotal = (items: readonly CartItem[]): number =>
  items.reduce((sum, { price, qty }) => sum + convertFromCny(price) * qty, 0)

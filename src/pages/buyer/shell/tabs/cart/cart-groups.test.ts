/*
 * Checks how cart items are grouped by shop, which state a group shows for a selection, and what a
 * tap makes of that selection.
 */
import { expect, test } from 'vitest'
import { CartItem } from '@/api/cart'
import { cartGroupSelectState, groupCartRows, toggleItems } from './cart-groups'

const item = (id: number, dealerId: number, purchasable = true): CartItem => {
  return { ...CartItem, id, dealerId, purchasable }
}

test('shops stand in the order in which each comes first; what has none is together', () => {
  const groups = groupCartRows([item(1, 12), item(2, 0), item(3, 15), item(4, 12), item(5, 0)])
  expect(groups.map(({ dealerId, items }) => [dealerId, ...items.map(({ id }) => id)])).toEqual([
    [12, 1, 4],
    [0, 2, 5],
    [15, 3],
  ])
})

test.each([
  ['off', [], [1, 2, 9]],
  ['half', [2], [1, 2, 9]],
  ['on', [1, 2], [9]],
])('a tap on a shop that is %s', (state, selected, after) => {
  // Item 3 cannot be bought and so does not count: with 1 and 2 selected the state is already
  // "on", and the tap takes out both, leaving 9.
  const items = [item(1, 1), item(2, 1), item(3, 1, false)]
  // One of another shop is left alone.
  const selection = new Set([...selected, 9])
  expect(cartGroupSelectState(items, selection)).toBe(state)
  expect([...toggleItems(items, selection)].sort()).toEqual(after)
})

test('what cannot be bought cannot be selected', () => {
  const items = [item(3, 1, false)]
  expect(cartGroupSelectState(items, new Set())).toBe('none')
  expect(toggleItems(items, new Set()).size).toBe(0)
})

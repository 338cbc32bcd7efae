/*
 * Checks that a card built once shows its price anew, converted from yuan to euros, when the
 * currency changes.
 */
import { expect, onTestFinished, test } from 'vitest'
import { FavoriteVehicle } from '@/api/favorites'
import { setCurrency } from '@/stores/currency'
import { buildFavoriteCard } from './favorite-card'

test('the price of a saved car follows the currency', () => {
  // The currency is shared state, so it is put back.
  onTestFinished(() => setCurrency('CNY'))
  const card = buildFavoriteCard({ ...FavoriteVehicle, price: 195_800 })
  expect(card.priceText).toBe('¥195,800')
  setCurrency('EUR')
  expect(card.priceText).toBe('€23,692')
})

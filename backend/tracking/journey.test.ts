/*
 * Checks that the first stop of a journey is named after the car's city and has the shop's
 * coordinates only when the shop is in that city.
 */
import { expect, test } from 'vitest'
import { findOrder } from '../orders/order'
import { regionTexts } from '../regions/regions'
import { startWorld } from '../testing/world'
import { journeyOf } from './journey'

test('a journey begins in the city of the car, at the shop only where that is the same one', async () => {
  const { backend } = await startWorld()
  const { id } = backend.db.one<{ id: number }>("select id from orders where status = 'SHIPPED'")!
  const order = findOrder(backend, id)!
  // The order need not be read again, since journeyOf looks up the city through its vehicleId.
  const startIn = (cityCode: string) => {
    backend.db.update('vehicles', order.vehicleId, { cityCode })
    const { name, at } = journeyOf(backend, order)[0]!
    return { name, isLocated: at[0] > 0 && at[1] > 0 }
  }
  expect(startIn('CN-ZJ-HZ')).toEqual({ name: regionTexts('CN-ZJ-HZ'), isLocated: true })
  expect(startIn('CN-SC-CD')).toEqual({ name: regionTexts('CN-SC-CD'), isLocated: false })
  // The checks above compare regionTexts with itself, so this one makes sure that it gives a real
  // name.
  expect(regionTexts('CN-SC-CD').en).toBe('Chengdu')
})

/*
 * Checks which units are read from the list a page was opened with, and when the single id takes
 * its place.
 */
import { expect, test } from 'vitest'
import { checkoutUnitKey, parseCheckoutUnits } from './checkout-units'

// A quantity of 0 or x becomes 1, and a fourth field is ignored. Where no entry is usable, id 9
// stands in.
test.each([
  ['used_car:42:1,service:7:3', 'used_car:42×1 service:7×3'],
  [' used_car : 12 ,, service:7:3:9', 'used_car:12×1 service:7×3'],
  ['used_car:12:0,used_car:12:x', 'used_car:12×1 used_car:12×1'],
  ['used_car:x:2,used_car:-3:1,:5:1,service', 'used_car:9×1'],
  ['', 'used_car:9×1'],
])('"%s" is %s', (units, expected) => {
  const parsed = parseCheckoutUnits({ units, id: 9, type: '' })
  expect(parsed.map((unit) => `${checkoutUnitKey(unit)}×${unit.qty}`).join(' ')).toBe(expected)
})

test('one item comes with its type, and none is none', () => {
  expect(parseCheckoutUnits({ units: '', id: 7, type: 'service' })).toEqual([
    { itemType: 'service', itemId: 7, qty: 1 },
  ])
  expect(parseCheckoutUnits({ units: '', id: 0, type: 'service' })).toEqual([])
})

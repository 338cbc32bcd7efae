/*
 * Checks that the customs total and the folding of its block follow the car and the buyer's input.
 * The car sits in a ref, so a test can swap it under the same composable and see what is kept.
 */
import { expect, test } from 'vitest'
import { ref } from 'vue'
import { setLocale } from '@/locale/locale'
import type { CustomsVehicleData } from './estimate-customs'
import { useRussianCustoms } from './use-russian-customs'

test('a power that is no number changes no sum, and a car that goes elsewhere costs no customs', async () => {
  await setLocale('ru')
  const car = { displacement: '2.0T', energyType: 'Gasoline', year: 2023, manufactureDate: '' }
  const vehicle = ref<CustomsVehicleData | undefined>({ ...car, powerHp: 238 })
  const { total, listeners } = useRussianCustoms(
    () => vehicle.value,
    () => 100_000,
  )
  const known = total.value
  expect(known).toBeGreaterThan(0)
  listeners.power('15.0.1')
  expect(total.value).toBe(known)
  // At 2000 cc, 150 hp is within the small-car limit of 160 and the car's own 238 is not, so the
  // recycling fee changes.
  listeners.power('150')
  expect(total.value).not.toBe(known)
  listeners.power('15.0.1')
  // The unreadable power is still typed in here, yet the last good sum must not outlive the car.
  vehicle.value = undefined
  expect(total.value).toBe(0)
})

test('what asks for the displacement is in sight until the buyer folds it', async () => {
  await setLocale('ru')
  const car = { displacement: '', energyType: 'Gasoline', year: 2023, manufactureDate: '' }
  const vehicle = ref<CustomsVehicleData>({ ...car, energyType: 'Electric' })
  const { total, block, listeners } = useRussianCustoms(
    () => vehicle.value,
    () => 100_000,
  )
  expect([block.value.collapsed, total.value > 0]).toEqual([true, true])
  vehicle.value = car
  expect([block.value.collapsed, total.value > 0]).toEqual([false, false])
  // The typed value brings a sum, but the block stays open because only the car's own record
  // decides whether the field is needed.
  listeners.disp('1998')
  expect([block.value.collapsed, total.value > 0]).toEqual([false, true])
  // From here on the buyer's own choice outweighs the missing displacement.
  listeners.toggle()
  expect(block.value.collapsed).toBe(true)
})

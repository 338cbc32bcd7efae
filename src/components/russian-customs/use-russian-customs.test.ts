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
  listeners.power('150')
  expect(total.value).not.toBe(known)
  listeners.power('15.0.1')
  vehicle.value = undefined
  expect(total.value).toBe(0)
})

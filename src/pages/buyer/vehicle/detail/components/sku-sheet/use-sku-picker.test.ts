/*
 * Runs the picker without a component: a choice is confirmed through the sheet's own callback, and
 * the price, texts and dot of the page are read back.
 */
import { beforeAll, expect, test } from 'vitest'
import { nextTick, shallowRef } from 'vue'
import { NewCarSpuDetail } from '@/api/new-cars'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { useSkuPicker } from './use-sku-picker'

beforeAll(() => setLocale('en'))

const red = { attributeId: 1, attributeName: 'Colour', valueId: 5, value: 'Red 红' }
const carOf = (skus: object[], suggestedPrice = 0) =>
  fillHoles({ skus, suggestedPrice }, NewCarSpuDetail)

test('the page tells the price and the words of what was confirmed, until another record comes', async () => {
  const car = shallowRef(
    carOf([{ price: 90_000 }, { price: 120_000, stockCount: 1, specs: [red] }]),
  )
  const { price, subText, buttonText, buttonDot, open, sheet } = useSkuPicker(() => car.value)
  const shown = () => [price.value.amountText, subText.value, buttonText.value, buttonDot.value]
  // Before a choice the lowest known price counts, here that of a variant with no stock.
  expect(shown()).toEqual(['¥90k', '', 'Configure', ''])

  open()
  expect(sheet.value.show).toBe(true)
  // Value 5 is the red paint, which the second variant alone has, so its price of 120,000 takes
  // over.
  sheet.value.onConfirm([5])
  expect(sheet.value.show).toBe(false)
  expect(shown()).toEqual(['¥120k', 'Red', 'Red', '#b3222f'])

  // The variants are the same ones, but the record is a new object, and that is enough to clear
  // the choice. The watcher runs by the next tick.
  car.value = carOf(car.value.skus)
  await nextTick()
  expect(shown()).toEqual(['¥90k', '', 'Configure', ''])
})

test('without priced variants the guide price counts, and without attributes there is nothing to choose', () => {
  // A variant price of 0 means unknown, which leaves the guide price of 200,000.
  const { price, canPick, open, sheet } = useSkuPicker(() => carOf([{ price: 0 }], 200_000))
  expect(price.value).toMatchObject({ rawCny: 200_000, guideText: 'Guide price ¥200k' })
  open()
  expect([canPick.value, sheet.value.show]).toEqual([false, false])
})

/*
 * Follows a buyer through the port picker and reads what the estimate says is still to be added.
 * Requests are mocked, so the test decides which of them fail. The estimate and the picker share
 * one `usePortPicker`, as on a page, and the chosen country outlives the component because it is
 * kept in a store.
 */
import { defineComponent, h } from 'vue'
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { ApiError } from '@/api/api-error'
import { sendRequest } from '@/api/http'
import { setLocale } from '@/locale/locale'
import { mount } from '@/testing/mount'
import PortPicker from './port-picker.vue'
import { usePortPicker } from './use-port-picker'
import LandedEstimate from './landed-estimate.vue'

vi.mock('@/api/http', () => ({ sendRequest: vi.fn() }))

const COUNTRIES = [
  { code: 'RUS000000', name: 'Россия' },
  { code: 'KAZ000000', name: 'Казахстан' },
]
const customs = { energyType: 'Gasoline', displacement: '1.5T', year: 2023, manufactureDate: '' }

/**
 * `freight` goes to the estimate and `fields` to the picker, whose events come back through
 * `listeners`. Both are read inside the render function, so that a choice redraws them.
 */
const Estimate = defineComponent(() => {
  const ports = usePortPicker()
  return () =>
    h(
      LandedEstimate,
      { vehiclePriceCny: 200_000, customs, showPorts: true, ...ports.freight.value },
      { ports: () => h(PortPicker, { ...ports.fields.value, ...on(ports.listeners) }) },
    )
})
/**
 * `h` takes listeners as props that begin with `on`, while the composable names them by the event
 * alone.
 */
const on = ({ country, port, load }: ReturnType<typeof usePortPicker>['listeners']) => {
  return { onCountry: country, onPort: port, onLoad: load }
}

test('a field whose options did not come asks again, and only Russia takes the Russian customs', async () => {
  await setLocale('ru')
  // Failure is the rule here: each `mockResolvedValueOnce` below answers one request, and the next
  // fails again.
  const send = vi.mocked(sendRequest).mockRejectedValue(new ApiError(-1, ''))
  const { host } = mount(Estimate)
  const country = page.getByRole('button', { name: 'Страна назначения' })
  const port = page.getByRole('button', { name: 'Порт назначения' })
  const pick = async (name: string) => {
    await country.click()
    await page.getByRole('option', { name }).click()
  }
  const hasCustoms = () => host.innerText.includes('Растаможка в России')
  const beyond = () => host.querySelector('.total-note')!.textContent
  await expect.element(country).toHaveTextContent('Загрузить снова')
  expect(hasCustoms()).toBe(false)

  send.mockResolvedValueOnce({ list: COUNTRIES })
  // After a failure the field is enabled, and a click on it loads the options instead of choosing
  // one.
  await country.click()
  await expect.element(country).toHaveTextContent('Выберите страну')
  await pick('Казахстан')
  // The new country made the picker ask for its ports at once, and that request met the standing
  // failure.
  await expect.element(port).toHaveTextContent('Загрузить снова')
  expect(hasCustoms()).toBe(false)
  expect(beyond()).toContain('добавятся международная доставка, пошлины и налоги')

  const aktau = { portCode: 'KZAAU', portName: 'Актау', minPrice: 11_800, price: 16_500 }
  send.mockResolvedValueOnce({ list: [aktau] })
  await port.click()
  await expect.element(port).toHaveTextContent('Выберите порт')
  await port.click()
  await page.getByRole('option', { name: 'Актау' }).click()
  await expect.element(port).toHaveTextContent('Актау')
  // The freight is now in the total, but Kazakhstan has no Russian customs, so duties and taxes
  // remain.
  expect(beyond()).toContain('добавятся пошлины и налоги')
  // Another country clears the ports, and their request fails again: customs are counted now, the
  // freight no longer.
  await pick('Россия')
  expect(hasCustoms()).toBe(true)
  expect(beyond()).toContain('добавится международная доставка, а таможенные платежи')

  // The next car goes there, too.
  send.mockResolvedValueOnce({ list: COUNTRIES })
  const { host: next } = mount(Estimate)
  // `[^]*` also runs across line breaks, which `.` would not.
  await expect.poll(() => next.innerText).toMatch(/^Страна назначения\s+Россия[^]*Растаможка/)
})

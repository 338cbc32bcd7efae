/*
 * Plays the taps on the new-car filter bar and checks what reaches the titles, the query and the
 * preview.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { setLocale } from '@/locale/locale'
import { useNewCarFilter } from './use-new-car-filter'

beforeAll(() => setLocale('en'))

test('a brand and an energy count once they are applied, an order at once', () => {
  const onApply = vi.fn()
  // The scope stands in for a component, so the composable can run its reactive code outside of
  // one.
  const { listeners, items, query, previewQuery } = effectScope().run(() =>
    useNewCarFilter(vi.fn(), onApply),
  )!
  const titles = () => items.value.map(({ title }) => title).join(' | ')
  listeners.panelOpen!('brand')
  listeners.pickBrand!('brand', 3, 'BYD')
  listeners.panelOpen!('energy')
  // The brand panel closes only after the next one has opened. Its unapplied brand must be
  // dropped, hence the brandId of 0 in the preview, without disturbing the energy panel.
  listeners.panelClose!('brand')
  listeners.pick!('energy', 'Electric')
  expect([query().energy, previewQuery()]).toMatchObject(['', { brandId: 0, energy: 'Electric' }])
  expect(titles()).toBe('Default | Brand | Energy type | Filter')

  listeners.apply!('energy')
  listeners.panelOpen!('sort')
  listeners.pick!('sort', 'price_desc')
  // The energy counts as one filter and the order as none. No options are loaded, so the energy
  // item keeps its general name.
  expect(titles()).toBe('Price: high to low | Brand | Energy type | Filter · 1')
  expect(query()).toMatchObject({ sort: 'price_desc', energy: 'Electric' })
  expect(onApply).toHaveBeenCalledTimes(2)
})

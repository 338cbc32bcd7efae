/*
 * Plays the taps on the used-car filter bar and compares three views of the choice: the titles and
 * the query, which follow what is applied, and the preview query, which follows the open panel.
 * The callbacks are shared by all tests and cleared before each, so their counts belong to one
 * test alone.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { setLocale } from '@/locale/locale'
import { useUsedCarFilter } from './use-used-car-filter'

const onEdit = vi.fn()
const onApply = vi.fn()
beforeAll(() => setLocale('en'))
beforeEach(() => vi.clearAllMocks())

/**
 * Starts a filter with an optional search word. Items and titles are looked up anew at each call,
 * so they show the state after the latest tap.
 */
function filterOf(keyword = '') {
  const filter = effectScope().run(() => useUsedCarFilter(keyword, onEdit, onApply))!
  const item = (key: string) => filter.items.value.find((one) => one.key === key)!
  return { ...filter, item, titles: () => filter.items.value.map(({ title }) => title).join(' | ') }
}

test('the titles tell what the list is filtered by, and a panel what is being chosen', () => {
  const { listeners, item, titles, query, previewQuery } = filterOf()
  expect(titles()).toBe('Recommended | Brand | Price | Mileage | Filter')
  listeners.panelOpen!('price')
  listeners.pick!('price', 'under3')
  listeners.panelOpen!('mileage')
  // The price was picked but not applied, so closing its panel drops it, even though the mileage
  // panel is open by then. That is why the preview below asks for the mileage alone.
  listeners.panelClose!('price')
  listeners.rangeChange!('mileage', 0, 5)
  expect(titles()).toBe('Recommended | Brand | Price | Mileage | Filter')
  // The item already shows the range being edited, while the titles above have not moved.
  expect(item('mileage')).toMatchObject({ low: 0, high: 5, applied: true })
  // The lower end of 0 is no bound and is left out of the query.
  expect([query(), previewQuery()]).toEqual([{}, { mileageMax: 5 }])

  listeners.apply!('mileage')
  expect(titles()).toBe('Recommended | Brand | Price | 0–5 ×10,000 km | Filter · 1')
  expect(query()).toEqual({ mileageMax: 5 })
  expect(onApply).toHaveBeenCalledOnce()
})

test('an order needs no panel to be applied, and the word of a search can be taken away', () => {
  const { listeners, titles, query, clearKeyword } = filterOf('EV')
  // The search word counts as one filter, though no item of the bar shows it.
  expect(titles()).toBe('Recommended | Brand | Price | Mileage | Filter · 1')
  listeners.panelOpen!('sort')
  listeners.pick!('sort', 'price_asc')
  listeners.panelClose!('sort')
  expect(query()).toEqual({ keyword: 'EV', sort: 'price_asc' })
  clearKeyword()
  expect(titles()).toBe('Price ↑ | Brand | Price | Mileage | Filter')
  // The order and the removal of the word each apply once. Neither goes through editing, so no
  // preview is asked for.
  expect([onApply.mock.calls.length, onEdit.mock.calls.length]).toEqual([2, 0])
})

// Dimensions with chips need options from the dictionary and vanish without them, so the picked
// body does not show up here. Mileage and age carry their own scale and stay.
test('without the options of the dictionary the panel still has its ranges', () => {
  const { listeners, item } = filterOf()
  listeners.panelOpen!('panel')
  listeners.setRange!('panel', 'age', 0, 3)
  listeners.pickChip!('panel', 'body', 'SUV')
  const panel = item('panel')
  expect(panel.kind === 'dims' && panel.dims.map(({ key, dirty }) => [key, dirty])).toEqual([
    ['mileage', false],
    ['age', true],
  ])
})

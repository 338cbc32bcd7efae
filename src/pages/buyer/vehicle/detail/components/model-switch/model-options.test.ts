/*
 * Checks how a model is worded on the page and in the menu that switches models, with prices in
 * short form.
 */
import { beforeAll, expect, test } from 'vitest'
import { NewCarSpuListItem } from '@/api/new-cars'
import { setLocale } from '@/locale/locale'
import { fillHoles } from '@/utils/record'
import { modelText, toModelOption } from './model-options'

beforeAll(() => setLocale('en'))

// The second model's name already begins with its year, so the year is not repeated. It is also
// the shown model (id 1), yet its note is "Sold out". The third has no year or minimum price and
// falls back to its title and suggested price.
test.each<[Partial<NewCarSpuListItem>, text: string, label: string, note: string]>([
  [
    { id: 1, modelName: 'Max', year: 2026, minPrice: 90_000 },
    '2026 · Max',
    'Max · 2026 · ¥90k',
    'Current',
  ],
  [{ id: 1, modelName: '2026 Max', year: 2026, soldOut: true }, '2026 Max', '2026 Max', 'Sold out'],
  [{ id: 2, title: 'L7', suggestedPrice: 80_000 }, 'L7', 'L7 · ¥80k', ''],
])('%j reads "%s" on the page and "%s" in the menu', (model, text, label, note) => {
  const item = fillHoles(model, NewCarSpuListItem)
  expect(modelText(item)).toBe(text)
  expect(toModelOption(item, 1)).toEqual({ value: String(model.id), label, note })
})

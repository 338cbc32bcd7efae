/*
 * Checks which paint a value gets and how it reads in either language.
 */
import { expect, test } from 'vitest'
import { setLocale } from '@/locale/locale'
import { colorOfValue, skuValueText } from './sku-paint'

// "银灰色" holds two colour words, and the earlier entry in the list wins. "Red" alone has no Chinese
// word and gets no paint.
test.each([
  ['银灰色', '#c6cad2'],
  ['Red 红', '#b3222f'],
  ['金黄', '#ff9f0b'],
  ['四驱超长续航版', ''],
  ['Red', ''],
])('"%s" is painted "%s"', (value, color) => {
  expect(colorOfValue(value)).toBe(color)
})

test.each([
  ['Red 红', 'Red'],
  ['Красный (红色)', 'Красный'],
  ['深海蓝', '深海蓝'],
])('in English "%s" reads "%s"', async (value, text) => {
  await setLocale('en')
  expect(skuValueText(value)).toBe(text)
  await setLocale('zh')
  expect(skuValueText(value)).toBe(value)
})

import { expect, test } from 'vitest'
import { catalogBrands } from './catalogue'

test('brands stand under the letters of their names, in Chinese under those of their pinyin', () => {
  const brandsIn = (lang: 'zh' | 'en') =>
    catalogBrands(lang, String).map(({ firstLetter, name }) => firstLetter + name)
  const chinese = brandsIn('zh')
  expect(chinese).toEqual(chinese.toSorted((a, b) => a[0]!.localeCompare(b[0]!)))
  // The first character of two of them is also read "zhang" and "ji".
  expect(chinese).toEqual(expect.arrayContaining(['C长安', 'Q奇瑞', 'B奔驰', 'B本田']))
  expect(brandsIn('en')).toContain('MMercedes-Benz')
})

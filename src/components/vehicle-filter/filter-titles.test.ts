/*
 * Checks the order of fallbacks for a brand title: the loaded groups' name, then the name kept
 * with the choice, then the general word.
 */
import { expect, test } from 'vitest'
import { setLocale } from '@/locale/locale'
import { brandTitleOf } from './filter-titles'

test.each([
  [{ brandId: 3, brandName: '比亚迪' }, 'BYD'],
  [{ brandId: 4, brandName: '奥迪' }, '奥迪'],
  [{ brandId: 0, brandName: '' }, 'Brand'],
])('after a change of language %o is titled "%s"', async (chosen, title) => {
  await setLocale('en')
  expect(brandTitleOf(chosen, [{ letter: 'B', items: [{ id: 3, name: 'BYD', logo: '' }] }])).toBe(
    title,
  )
})

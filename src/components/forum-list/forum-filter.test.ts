/*
 * Checks how a category id, held as text, becomes a list of sub-categories, and how a filter gets
 * its label.
 */
import { expect, test } from 'vitest'
import { CategoryNode } from '@/api/dictionaries'
import { fillHoles } from '@/utils/record'
import { buildSubCategoryOptions, forumFilterLabel } from './forum-filter'

const categories = [
  { id: 2, name: 'Owners', children: [{ id: 21, name: 'Winter' }] },
  { id: 3, name: 'Freight' },
].map((category) => fillHoles(category, CategoryNode))

// A category without children, the choice of all and an empty value each give no options.
test.each([
  ['2', ['0 All', '21 Winter']],
  ['3', []],
  ['0', []],
  ['', []],
])('category "%s" is divided into %j', (value, options) => {
  const found = buildSubCategoryOptions(categories, value, 'All')
  expect(found.map(({ value, label }) => `${value} ${label}`)).toEqual(options)
})

test('a filter is called after its choice, or by its name when there is none', () => {
  const options = buildSubCategoryOptions(categories, '2', 'All')
  // "0" has an option here but restricts nothing, and "7" matches none, so both fall back to the
  // name.
  const labels = ['0', '21', '7'].map((value) => forumFilterLabel(options, value, 'Category'))
  expect(labels).toEqual(['Category', 'Winter', 'Category'])
})

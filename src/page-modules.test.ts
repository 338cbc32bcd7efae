/*
 * Holds the route table against the page modules and against the source text of the pages, without
 * rendering any of them.
 */
import { expect, test } from 'vitest'
import pages from 'virtual:page-modules'
import { ROUTES } from './utils/routes'

test('every route has its page', () => {
  expect(ROUTES.map(({ path }) => path).filter((path) => !(path in pages))).toEqual([])
})

test('a page that lists what belongs to a user asks guests to sign in: they would find it empty', () => {
  const sources = import.meta.glob<string>('./pages/**/*.vue', {
    query: '?raw',
    import: 'default',
    eager: true,
  })
  // The text between the first useListLoader call and the next "})" at the start of a line;
  // undefined for a page without such a list.
  const listOptions = (path: string) =>
    sources[`./${path}.vue`]!.split('useListLoader({')[1]?.split('\n})')[0]
  const forAll = ROUTES.filter((route) => !('needs' in route)).map(({ path }) => path)
  expect(forAll.filter((path) => listOptions(path)?.includes('needs:'))).toEqual([])
})

import { expect, test } from 'vitest'
import pages from 'virtual:page-modules'
import { ROUTES } from './utils/routes'

test('every route has its page', () => {
  expect(ROUTES.map(({ path }) => path).filter((path) => !(path in pages))).toEqual([])
})

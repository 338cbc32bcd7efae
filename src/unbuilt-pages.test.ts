import { expect, test } from 'vitest'
import pages from 'virtual:page-modules'
import { ROUTES } from './utils/routes'

// Take a page off this list when you build it, and nothing else: each of them is promised to users.
const UNBUILT = ['pages/merchant/stats/stats']

test('every route has its page or is known to lack it', () => {
  const unbuilt = ROUTES.map(({ path }) => path).filter((path) => !(path in pages))
  expect(unbuilt).toEqual(UNBUILT)
})

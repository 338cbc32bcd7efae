/*
 * Pins how an in-app address splits into route and query, and how one is taken back out of a
 * browser's hash. Codes of ASCII signs such as %2F stay encoded, so an address nested in a query
 * value survives.
 */
import { expect, test } from 'vitest'
import { pageUrlFromHash, parsePageUrl } from './page-url'

test.each([
  ['/pages/a/a', 'pages/a/a', {}],
  ['pages/a/a?id=7', 'pages/a/a', { id: '7' }],
  ['/pages/a/a?redirect=%2Fb%3Fc%3D1&q=', 'pages/a/a', { redirect: '%2Fb%3Fc%3D1', q: '' }],
  ['/pages/a/a?keyword=Москва и=б&flag', 'pages/a/a', { keyword: 'Москва и=б', flag: '' }],
  ['/pages/a/a?next=/b?c=1', 'pages/a/a', { next: '/b?c=1' }],
])('reads %s', (address, route, query) => {
  expect(parsePageUrl(address)).toMatchObject({ route, query })
  // A key that is absent reads as undefined, whereas a bare `flag` reads as "".
  expect(parsePageUrl(address).query.missing).toBeUndefined()
})

test.each([
  ['#/pages/a/a?q=%D0%9C%D0%BE%20%E5%A5%BD', '/pages/a/a?q=Мо 好'],
  ['#/pages/a/a?redirect=%2Fb%3Fc%3D1', '/pages/a/a?redirect=%2Fb%3Fc%3D1'],
  ['#/pages/a/a?q=%D0', '/pages/a/a?q=%D0'],
  ['', ''],
])('takes back what the browser encoded in %s', (hash, url) => {
  expect(pageUrlFromHash(hash)).toBe(url)
})

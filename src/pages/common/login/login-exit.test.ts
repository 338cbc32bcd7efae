/*
 * Checks how loginExit chooses between going back, redirecting and relaunching, by the kind of
 * account, the page asked for and the page below the login. The pages in use are registered as
 * routes before the cases run.
 */
import { expect, test } from 'vitest'
import { defineRoutes } from '@/platform/pages/route-table'
import { loginExit } from './login-exit'

const ORDER = '/pages/buyer/order/detail/detail?id=7'
const SHOP = '/pages/merchant/store/store'
const LOGIN = '/pages/common/login/login'
const CERTIFICATION = '/pages/merchant/certification/certification'
const BUYER_HOME = '/pages/buyer/shell/shell'
const MERCHANT_HOME = '/pages/merchant/shell/shell'

const pages = [ORDER, SHOP, LOGIN, CERTIFICATION, BUYER_HOME, MERCHANT_HOME]
// The paths are registered without the leading slash and the query: ORDER becomes
// "pages/buyer/order/detail/detail".
defineRoutes(
  pages.map((url) => ({ path: url.slice(1).split('?')[0]! })),
  {},
)

// With nothing asked for, the page below decides for a merchant: a shell leads to a relaunch,
// another merchant page is gone back to.
test.each([
  [MERCHANT_HOME, 'relaunch'],
  [BUYER_HOME, 'relaunch'],
  [SHOP, 'back'],
] as const)('a merchant who has signed in over %s leaves by %s', (below, mode) => {
  expect(loginExit('merchant', '', below)).toMatchObject({ mode })
})

// No page below is given here, so a merchant without a usable request lands in the merchant shell,
// while a buyer goes back with an empty url. What a pending dealer asked for is ignored.
test.each([
  ['buyer', '', 'back', ''],
  ['buyer', ORDER, 'redirect', ORDER],
  ['buyer', BUYER_HOME, 'relaunch', BUYER_HOME],
  ['buyer', SHOP, 'back', ''],
  ['buyer', `${LOGIN}?redirect=${LOGIN}`, 'back', ''],
  ['buyer', '/pages/unknown/unknown', 'back', ''],
  ['buyer', 'https://example.com/pages/buyer/shell/shell', 'back', ''],
  ['buyer', '//example.com', 'back', ''],
  ['merchant', '', 'relaunch', MERCHANT_HOME],
  ['merchant', SHOP, 'redirect', SHOP],
  ['merchant', LOGIN, 'relaunch', MERCHANT_HOME],
  ['pendingDealer', '', 'redirect', CERTIFICATION],
  ['pendingDealer', ORDER, 'redirect', CERTIFICATION],
] as const)('a %s sent by %j leaves by %s to %j', (kind, redirect, mode, url) => {
  expect(loginExit(kind, redirect)).toEqual({ mode, url })
})

/*
 * Runs typed and pasted account data through the checks and readers, which share no state, so each
 * row stands alone.
 */
import { expect, test } from 'vitest'
import { isDigitsOfLength, isEmailAddress, readCode, readPhone } from './account-checks'

test.each([
  ['a@b', true],
  [' a@b.com ', true],
  ['@b.com', false],
  ['a.com', false],
])('%j can be an e-mail address: %s', (text, expected) => {
  expect(isEmailAddress(text)).toBe(expected)
})

test.each([
  ['012345', true],
  ['12345', false],
  ['12345a', false],
  ['１２３４５６', false],
])('%j has six digits: %s', (text, expected) => {
  expect(isDigitsOfLength(text, 6)).toBe(expected)
})

// "1234567" holds no six digits that stand alone, so it falls through to the plain cut after six
// characters; "12a456" takes the same way and keeps its letter.
test.each([
  ['12345', '12345'],
  ['1234567', '123456'],
  [' 012 345\n', '012345'],
  ['012-345', '012345'],
  ['12a456', '12a456'],
  ['٩٧٤٤٤٧', '974447'],
  ['９１０４３３', '910433'],
  ['\u2066012\u2069345', '012345'],
  ['Your code is 012345. It holds for 10 minutes.', '012345'],
  ['验证码 012345，10 分钟内有效', '012345'],
])('%j is pasted as the code %j', (text, expected) => {
  expect(readCode(text)).toBe(expected)
})

// "86" stays, as no 1 follows it yet; "861" loses it. The second row has twelve digits and is cut
// to eleven.
test.each([
  ['138', '138'],
  ['138-0013 80001', '13800138000'],
  ['+86 138 0013 8000', '13800138000'],
  ['008613800138000', '13800138000'],
  ['\u202a١٣٨٠٠١٣٨٠٠٠\u202c', '13800138000'],
  ['86', '86'],
  ['861', '1'],
])('%j is pasted as the number %j', (text, expected) => {
  expect(readPhone(text)).toBe(expected)
})

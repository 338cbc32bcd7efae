/*
 * Checks how a phone typed the domestic way is rewritten for calls from abroad, given the dial
 * code picked beside it. The result is joined into one text, so a code in the number and a code in
 * the picker are judged alike.
 */
import { expect, test } from 'vitest'
import { phoneFromAbroad } from './phone-from-abroad'
import { joinPhone } from './phone-parts'

// A rewritten number takes international spacing, while one whose digits already fit keeps its
// own. Italy's leading 0 belongs to the number and stays.
test.each([
  ['+7', '8 701 555 12 34', '+7 701 555 1234'],
  ['+7', '8 (924) 123-45-67', '+7 924 123 45 67'],
  ['+7', '+7 8 701 555 12 34', '+7 701 555 1234'],
  ['+375', '8 029 123 45 67', '+375 29 123 45 67'],
  ['+996', '0555 12 34 56', '+996 555 123 456'],
  ['+971', '00971 50 123 4567', '+971 50 123 4567'],
  ['', '0097699112233', '+976 9911 2233'],
  ['+7', '8 495 123-45-67 доб. 12', '+7 495 123 45 67 доб. 12'],
  ['+7', '8 912 345-67-89 (Ivan)', '+7 912 345 67 89 (Ivan)'],
  // Nothing is dialled before these.
  ['+7', '701 555-12-34', '+7 701 555-12-34'],
  ['+7', '800 555 35 35', '+7 800 555 35 35'],
  ['+39', '06 1234 5678', '+39 06 1234 5678'],
  ['+86', '+7 7015551234', '+7 7015551234'],
  // These are no numbers, or nobody knows where.
  ['+7', '8 701 555', '+7 8 701 555'],
  ['+7', 'ask Boris', '+7 ask Boris'],
  ['', '8 701 555 12 34', '8 701 555 12 34'],
])('beside %s, %j is called as %j', (dialCode, phoneNo, called) => {
  expect(joinPhone(phoneFromAbroad({ dialCode, phoneNo }))).toBe(called)
})

/*
 * Pins the exact subject and lines of a report: the spaces around the description are kept, and
 * name and contact stay empty.
 */
import { expect, test } from 'vitest'
import { setLocale } from '@/locale/locale'
import { buildReport } from './report-reasons'

test('the operators read why, what exactly, and about which post', async () => {
  await setLocale('en')
  expect(buildReport('Advertising', ' Sells tyres ', { id: 7, title: 'Winter' })).toEqual({
    subject: 'Report · Advertising',
    content: 'Reason: Advertising\nDescription:  Sells tyres \nReported post: ID 7 · Winter',
    name: '',
    contact: '',
  })
})

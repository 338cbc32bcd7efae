/*
 * Checks the line under a used car: several values of one field are joined by a slash, the two
 * fields by a dot, and codes without a label leave no gap.
 */
import { expect, test } from 'vitest'
import { usedExtraLine } from './used-list-rows'

test.each([
  ['Gas', 'Auto,Manual', 'Gasoline · Automatic / Manual'],
  ['Gas,Steam', '', 'Gasoline'],
  ['Steam', 'Auto', 'Automatic'],
])('energy "%s" and gearbox "%s" read "%s"', (energy, gearbox, line) => {
  const labels = new Map([
    ['Gas', 'Gasoline'],
    ['Auto', 'Automatic'],
    ['Manual', 'Manual'],
  ])
  expect(usedExtraLine(labels, energy, gearbox)).toBe(line)
})

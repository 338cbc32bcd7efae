/*
 * Checks the day at which a date field opens, against a fixed `NOW`.
 */
import { expect, test } from 'vitest'
import { dateLimits, dayOfText, textOfDay } from './publish-dates'

const NOW = new Date(2026, 9, 5, 15, 30)

// 30 February passes the range check and rolls over to 2 March; month 13 fails it and gives today.
test.each([
  ['regDate', '2024-05-31', '2024-05-31'],
  ['regDate', '1985-06-01', '1990-01-01'],
  ['regDate', '2031-06-01', '2026-12-31'],
  ['insuranceDueDate', '2031-06-01', '2031-06-01'],
  ['insuranceDueDate', '2032-06-01', '2031-12-31'],
  ['regDate', '2023-02-30', '2023-03-02'],
  ['regDate', '2023-13-01', '2026-10-05'],
  ['regDate', '2023', '2026-10-05'],
  ['regDate', '', '2026-10-05'],
] as const)('%s "%s" opens at %s', (field, text, opened) =>
  expect(textOfDay(dayOfText(text, dateLimits(field, NOW), NOW))).toBe(opened),
)

/*
 * Runs the number formatters over tables of values, chosen mostly where a unit begins, where
 * rounding tips over or where nothing is to be shown.
 */
import { expect, test } from 'vitest'
import {
  formatCompactEn,
  formatCompactRu,
  formatCount,
  formatDuration,
  formatFileSize,
  formatMileage,
  groupThousands,
  oneDecimalText,
} from './number-format'

test.each([
  [0, '0'],
  [999, '999'],
  [999.5, '1,000'],
  [1234567, '1,234,567'],
])('%s is grouped as %s', (value, text) => {
  expect(groupThousands(value)).toBe(text)
})

test.each([
  [12, '12'],
  [12.04, '12'],
  [12.25, '12.3'],
])('%s has one decimal at most: %s', (value, text) => {
  expect(oneDecimalText(value)).toBe(text)
})

// The unit is picked before the rounding: 999,999 is below a million, so it is divided by 1000 and
// 999.999 rounds to 1000k.
test.each([
  [999, '999', '999'],
  [1000, '1k', '1 тыс.'],
  [1049, '1k', '1 тыс.'],
  [1060, '1.1k', '1.1 тыс.'],
  [12_300, '12.3k', '12.3 тыс.'],
  [999_999, '1000k', '1000 тыс.'],
  [1_500_000, '1.5M', '1.5 млн'],
  [2_500_000_000, '2.5B', '2.5 млрд'],
])('%s in short is %s in English and %s in Russian', (value, en, ru) => {
  expect(formatCompactEn(value)).toBe(en)
  // The table is written with plain spaces; the formatter puts a no-break space before the unit.
  expect(formatCompactRu(value)).toBe(ru.replace(' ', '\u00a0'))
})

// English and Russian count the full kilometres: 0.05 × 10,000 = 500, too few for a unit.
test.each([
  [3.5, '3.5万', '35k', '35\u00a0тыс.'],
  [0.05, '0.05万', '500', '500'],
  [0.07, '0.07万', '700', '700'],
  [0, '', '', ''],
])('a mileage of %s × 10,000 km', (mileage, zh, en, ru) => {
  expect(['zh', 'en', 'ru'].map((locale) => formatMileage(mileage, locale))).toEqual([zh, en, ru])
})

test.each([
  [0, ''],
  [9999, '9999'],
  [10_000, '1万'],
  [11_500, '1.2万'],
  [12_345, '1.2万'],
  [99_999, '10万'],
])('a count of %s is %s', (count, text) => {
  expect(formatCount(count)).toBe(text)
})

// Fractions of a second are cut off, not rounded, so 59.9 stays at 0:59.
test.each([
  [0, ''],
  [5, '0:05'],
  [59.9, '0:59'],
  [3599, '59:59'],
  [3600, '1:00:00'],
  [3725, '1:02:05'],
  [36_000, '10:00:00'],
])('%s seconds are %s', (seconds, text) => {
  expect(formatDuration(seconds)).toBe(text)
})

// One byte short of a megabyte is still written in KB, where it rounds up to 1024.
test.each([
  [0, '0 KB'],
  [1536, '2 KB'],
  [1_048_575, '1024 KB'],
  [1_048_576, '1.0 MB'],
  [10_485_760, '10.0 MB'],
  [1_610_612_736, '1.5 GB'],
])('%s bytes are %s', (bytes, text) => {
  expect(formatFileSize(bytes)).toBe(text)
})

/*
 * Checks that currency choices follow the backend's list once it is there, and that zone rows
 * carry the right offset and clock.
 */
import { expect, it } from 'vitest'
import { currencyOptions } from '@/stores/currency'
import { buildCurrencyRows, buildZoneRows } from './prefs-options'

it('sets the currencies that the backend offers in rows of two', () => {
  const codes = () => buildCurrencyRows('USD').map(({ cells }) => cells.map(({ key }) => key))
  expect(codes()).toEqual([
    ['CNY', 'USD'],
    ['RUB', 'EUR'],
  ])
  currencyOptions.value = ['USD', 'CNY', 'RUB'].map((code) => ({
    ...{ code, nameZh: '', nameRu: '' },
    nameEn: code,
  }))
  // Three codes leave a last row of one cell, in the backend's order.
  expect(codes()).toEqual([['USD', 'CNY'], ['RUB']])
})

it('shows what time it is in every zone', () => {
  const noon = Date.UTC(2026, 9, 2, 12)
  const rows = buildZoneRows('Asia/Shanghai', noon)
  expect(rows).toHaveLength(33)
  // 12:00 UTC plus eight hours.
  expect(rows.find(({ on }) => on)).toMatchObject({ meta: 'UTC+8', clock: '20:00' })
  expect(rows[0]).toMatchObject({ key: 'auto', meta: '' })
})

/*
 * Checks that the rows and names of a dealer's profile leave out what is missing, empty or zero.
 */
import { beforeAll, expect, test } from 'vitest'
import { setLocale } from '@/locale/locale'
import { NO_BREAK_SPACE } from '@/utils/number-format'
import { buildBaseRows, buildScaleRows, countryNamesOf } from './dealer-archive-facts'

beforeAll(() => setLocale('en'))

test('only what is known is told', () => {
  const country = (code: string, name: string) => ({ code, name, nameEn: '', nameRu: '' })
  const countries = [country('BY', ''), country('RU', 'Russia'), country('RU', 'Another')]
  // KZ is not listed and BY has no name, so both drop out; of the two entries for RU the first
  // wins.
  expect(countryNamesOf(['KZ', 'RU', 'BY'], countries)).toEqual(['Russia'])

  expect(buildBaseRows({ scopeTags: [], tradeModes: ['stock', 'consignment'] })).toEqual([
    { label: 'Trade modes', value: `In${NO_BREAK_SPACE}stock${NO_BREAK_SPACE}· Sourcing` },
  ])
  // The area of 0 and the absent stock give no row, and staff comes before volume whatever the
  // order in the record.
  expect(buildScaleRows({ scale: { yearlyVolume: 720, showroomArea: 0, employees: 22 } })).toEqual([
    { label: 'staff', value: '22' },
    { label: 'sold per year', value: '720' },
  ])
  expect(buildScaleRows({ scale: null })).toEqual([])
})

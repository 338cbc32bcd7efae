import { expect, test } from 'vitest'
import { dictPorts } from './ports'
import { childrenOf, countryOptions } from './regions'

const CITY = 3

test('every country leads to a city and a port, without which no address can be saved', () => {
  const hasCity = (code: string): boolean =>
    childrenOf(code, 'en').some((region) => region.type === CITY || hasCity(region.code))
  const provinces = countryOptions('en').flatMap(({ code }) => childrenOf(code, 'en'))
  const leadNowhere = [
    ...countryOptions('en').filter(({ code }) => !hasCity(code) || !dictPorts('en', code).length),
    ...provinces.filter(({ code, type }) => type < CITY && !hasCity(code)),
  ]
  expect(leadNowhere).toEqual([])
})

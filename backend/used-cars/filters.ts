/*
 * Turns a buyer's query into SQL conditions on `vehicles` and the values bound to them. One table
 * says how each field is read, the other what it demands, and `carFilters` brings them together by
 * name: a filter needs the same key in both, and that key is also its SQL parameter. Bounds are
 * inclusive, so yearMin 2020 with yearMax 2020 finds the cars of 2020. Highlights must all be
 * present: a car with [24] fails a wish for [3, 24], while an empty list excludes nothing.
 */
import type { UsedCarListQuery } from '../../src/api/used-cars'
import type { Backend } from '../core/backend'
import type { Values } from '../core/database'
import { fitsGiven } from '../core/paging'
import {
  filter,
  keyword,
  list,
  number,
  oneOf,
  paging,
  text,
  whole,
  type Fields,
} from '../core/readers'
import { keywordFilters } from './search-text'

/** How a query of used cars is read. */
export const vehicleFilters: Fields<UsedCarListQuery> = {
  ...paging,
  brandId: filter(whole),
  seriesId: filter(whole),
  modelId: filter(whole),
  priceMin: filter(number),
  priceMax: filter(number),
  yearMin: filter(whole),
  yearMax: filter(whole),
  mileageMin: filter(number),
  mileageMax: filter(number),
  energyType: filter(text),
  gearboxType: filter(text),
  driveType: filter(text),
  bodyStructure: filter(text),
  emissionStandard: filter(text),
  displacement: filter(text),
  colorExterior: filter(text),
  dealerType: filter(text),
  countryCode: filter(text),
  provinceCode: filter(text),
  cityCode: filter(text),
  highlightIds: filter(list(whole)),
  keyword: filter(keyword),
  sort: filter(oneOf('price_asc', 'price_desc', 'mileage_asc', 'year_desc')),
}

/** What each filter asks of `vehicles`. */
export const vehicleConditions = {
  dealerId: 'dealerId = :dealerId',
  brandId: 'brandId = :brandId',
  seriesId: 'seriesId = :seriesId',
  modelId: 'modelId = :modelId',
  priceMin: 'price >= :priceMin',
  priceMax: 'price <= :priceMax',
  yearMin: 'year >= :yearMin',
  yearMax: 'year <= :yearMax',
  mileageMin: 'mileage >= :mileageMin',
  mileageMax: 'mileage <= :mileageMax',
  energyType: 'energyType = :energyType',
  gearboxType: 'gearboxType = :gearboxType',
  driveType: 'driveType = :driveType',
  bodyStructure: 'bodyStructure = :bodyStructure',
  emissionStandard: 'emissionStandard = :emissionStandard',
  displacement: 'displacement = :displacement',
  colorExterior: 'colorExterior = :colorExterior',
  dealerType: 'dealerId not in (select id from dealers where dealerType <> :dealerType)',
  countryCode: 'countryCode = :countryCode',
  provinceCode: 'provinceCode = :provinceCode',
  cityCode: 'cityCode = :cityCode',
  highlightIds: `not exists (select 1 from json_each(:highlightIds) as wanted
    where wanted.value not in (select value from json_each(vehicles.highlightIds)))`,
}

/**
 * What a query asks of `vehicles`: `fits` has the conditions to go on a `where` with, `wanted` the values that they take.
 */
export function carFilters(
  backend: Backend,
  { keyword, ...query }: UsedCarListQuery,
  conditions: Record<string, string> = vehicleConditions,
) {
  // The keyword has no entry in `vehicleConditions`; it brings its own conditions and values, and
  // is therefore taken out of the query first.
  const called = keywordFilters(backend, keyword)
  // Paging and sort values are in here as well, though no entry of `vehicleConditions` bears their
  // names.
  const wanted: Values = { ...query, ...called.values }
  // Callers put `fits` straight after a finished condition, with no `and` of their own. Where both
  // sets use a key, the one in `conditions` wins.
  return { fits: fitsGiven({ ...called.conditions, ...conditions }, wanted), wanted }
}

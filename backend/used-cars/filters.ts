import type { UsedCarListQuery } from '../../src/api/used-cars'
import { filter, list, number, oneOf, paging, text, whole, type Fields } from '../core/readers'
import { fitsWords } from './search-text'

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
  keyword: filter(text),
  sort: filter(oneOf('price_asc', 'price_desc', 'mileage_asc', 'year_desc')),
}

/** Lets those of `vehicles` joined with their `dealers` pass that fit the query; a value that is not given is null. */
export const fitsFilters = `
  (:dealerId is null or dealerId = :dealerId)
  and (:brandId is null or brandId = :brandId)
  and (:seriesId is null or seriesId = :seriesId)
  and (:modelId is null or modelId = :modelId)
  and (:priceMin is null or price >= :priceMin)
  and (:priceMax is null or price <= :priceMax)
  and (:yearMin is null or year >= :yearMin)
  and (:yearMax is null or year <= :yearMax)
  and (:mileageMin is null or mileage >= :mileageMin)
  and (:mileageMax is null or mileage <= :mileageMax)
  and (:energyType is null or energyType = :energyType)
  and (:gearboxType is null or gearboxType = :gearboxType)
  and (:driveType is null or driveType = :driveType)
  and (:bodyStructure is null or bodyStructure = :bodyStructure)
  and (:emissionStandard is null or emissionStandard = :emissionStandard)
  and (:displacement is null or displacement = :displacement)
  and (:colorExterior is null or colorExterior = :colorExterior)
  and (:dealerType is null or dealerType = :dealerType)
  and (:countryCode is null or vehicles.countryCode = :countryCode)
  and (:provinceCode is null or vehicles.provinceCode = :provinceCode)
  and (:cityCode is null or vehicles.cityCode = :cityCode)
  and ${fitsWords}
  and not exists (select 1 from json_each(:highlightIds) as wanted
    where wanted.value not in (select value from json_each(vehicles.highlightIds)))`

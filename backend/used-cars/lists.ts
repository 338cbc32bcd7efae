import type { PageQuery, PageResult } from '../../src/api/paging'
import type { UsedCarListItem, UsedCarListQuery } from '../../src/api/used-cars'
import { selectPage } from '../core/paging'
import type { Call } from '../core/route'
import { searchWords } from '../core/texts'
import { isPublic, listItem, selectVehicles, type VehicleRow } from './records'

/** What lists show, of `vehicles` joined with their `dealers`. */
export const isOnSale = `${isPublic} and vehicles.status = 1`

// A value that is not given is null and lets every car pass.
const FILTERS = `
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
  and not exists (select 1 from json_each(:words) where not instr(vehicles.search, value))
  and not exists (select 1 from json_each(:highlightIds) as wanted
    where wanted.value not in (select value from json_each(vehicles.highlightIds)))`

const ORDERS = {
  recommended: 'isRecommended desc, vehicles.createdAt desc',
  price_asc: 'price',
  price_desc: 'price desc',
  mileage_asc: 'mileage',
  year_desc: 'year desc',
}

/** What buyers can ask for, and the dealer whose page is shown. */
type ListQuery = UsedCarListQuery & { dealerId?: number }

const listFor = (call: Call, where: string, order: string, query: ListQuery) => {
  const { keyword, ...filters } = query
  const values = {
    ...filters,
    words: searchWords(keyword),
    lang: call.lang,
    userId: call.user?.id ?? 0,
  }
  const sql = `${selectVehicles} where ${where} order by ${order}, vehicles.id desc`
  const page = selectPage<VehicleRow>(call, sql, values, query)
  return { ...page, list: page.list.map((row) => listItem(call, row)) }
}

export const listUsedCars = (call: Call, query: ListQuery): PageResult<UsedCarListItem> =>
  listFor(call, `${isOnSale} and ${FILTERS}`, ORDERS[query.sort ?? 'recommended'], query)

/** Cars whose price is furthest below that of a new one. */
export const listBestValue = (call: Call, query: PageQuery): PageResult<UsedCarListItem> =>
  listFor(
    call,
    `${isOnSale} and not vehicles.lockedBy and suggestedPrice > price`,
    '1.0 * price / suggestedPrice',
    query,
  )

export const listRecommended = (call: Call, query: PageQuery): PageResult<UsedCarListItem> =>
  listFor(call, `${isOnSale} and isRecommended`, 'vehicles.createdAt desc', query)
